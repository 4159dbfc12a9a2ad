export { StorageInfo as default } from '@/modules/devMenu'
