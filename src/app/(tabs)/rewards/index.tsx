export { Rewards as default } from '@/modules/rewards'
