import { onNetworkChange } from './network'

export const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))

/** Ends early when the network comes back. */
export function waitOrReconnect(ms: number) {
  return new Promise<void>((resolve) => {
    let wasOffline = false
    const end = () => {
      clearTimeout(timer)
      stop()
      resolve()
    }
    const stop = onNetworkChange(({ isInternetReachable }) => {
      if (!isInternetReachable) wasOffline = true
      else if (wasOffline) end()
    })
    const timer = setTimeout(end, ms)
  })
}
