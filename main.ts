import { startWhenUnlocked } from '@/platform/launch/unlock'

startWhenUnlocked(() => require('./index'))
