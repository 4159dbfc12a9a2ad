export { Summary as default } from '@/modules/series'
