export { StoreDevScreen as default } from '@/modules/devMenu'
