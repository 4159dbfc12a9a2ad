export { Legal as default } from '@/modules/settings'
