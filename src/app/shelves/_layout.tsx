export { ShelvesStack as default } from '@/modules/discovery'
