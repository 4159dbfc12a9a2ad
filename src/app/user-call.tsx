export { UserCallPage as default } from '@/modules/rewards'
