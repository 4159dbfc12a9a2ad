export { TransactionHistory as default } from '@/modules/histories'
