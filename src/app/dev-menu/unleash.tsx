export { UnleashABTestScreen as default } from '@/modules/devMenu'
