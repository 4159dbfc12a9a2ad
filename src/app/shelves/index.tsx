export { Shelves as default } from '@/modules/discovery'
