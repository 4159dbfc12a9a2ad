export { Language as default } from '@/modules/settings'
