export { Reader as default } from '@/modules/reader'
