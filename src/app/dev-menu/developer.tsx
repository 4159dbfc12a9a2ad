export { DevDeveloperScreen as default } from '@/modules/devMenu'
