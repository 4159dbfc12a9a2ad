export { DevMenuStack as default } from '@/modules/devMenu'
