export { SearchStack as default } from '@/modules/search'
