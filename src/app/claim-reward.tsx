export { ClaimReward as default } from '@/modules/rewards'
