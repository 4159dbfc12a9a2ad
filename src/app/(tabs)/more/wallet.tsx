export { Wallet as default } from '@/modules/coins'
