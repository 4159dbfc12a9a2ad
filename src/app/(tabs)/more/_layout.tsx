export { MoreStack as default } from '@/modules/account'
