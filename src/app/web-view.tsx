export { WebViewModal as default } from '@/modules/webPages'
