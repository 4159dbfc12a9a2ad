export { More as default } from '@/modules/account'
