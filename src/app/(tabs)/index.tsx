export { Home as default } from '@/modules/discovery'
