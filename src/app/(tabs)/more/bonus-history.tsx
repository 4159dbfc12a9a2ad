export { BonusHistory as default } from '@/modules/histories'
