export { Restart as default } from '@/modules/devMenu'
