export { WebViewWithHeader as default } from '@/modules/webPages'
