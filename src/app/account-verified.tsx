export { AccountVerified as default } from '@/modules/account'
