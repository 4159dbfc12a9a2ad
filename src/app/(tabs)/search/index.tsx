export { Search as default } from '@/modules/search'
