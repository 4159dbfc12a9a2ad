import { startWhenUnlocked } from '@/platform/unlock'

startWhenUnlocked(() => require('./index'))
