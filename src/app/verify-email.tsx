export { VerifyEmail as default } from '@/modules/account'
