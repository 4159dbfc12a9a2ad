export { UserInfo as default } from '@/modules/devMenu'
