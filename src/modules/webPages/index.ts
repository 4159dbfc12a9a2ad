export { WebViewModal } from './WebViewModal'
export { WebViewWithHeader } from './WebViewWithHeader'
