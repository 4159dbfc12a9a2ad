export { DevMenu as default } from '@/modules/devMenu'
