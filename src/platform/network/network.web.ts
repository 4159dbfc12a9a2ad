import type { NetworkReport } from './network.types'

/** Calls the listener now and after each change. Returns a function that removes it. */
export function onNetworkChange(listener: (report: NetworkReport) => void) {
  const report = () =>
    listener({ isConnected: navigator.onLine, isInternetReachable: navigator.onLine, details: null })
  window.addEventListener('online', report)
  window.addEventListener('offline', report)
  report()
  return () => {
    window.removeEventListener('online', report)
    window.removeEventListener('offline', report)
  }
}
