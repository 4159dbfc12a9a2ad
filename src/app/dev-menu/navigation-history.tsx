export { NavigationHistory as default } from '@/modules/devMenu'
