export { RateUsDebug as default } from '@/modules/devMenu'
