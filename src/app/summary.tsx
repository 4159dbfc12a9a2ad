export { Summary as default } from '@/modules/summary'
