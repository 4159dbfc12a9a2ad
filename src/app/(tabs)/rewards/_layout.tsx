export { RewardsStack as default } from '@/modules/rewards'
