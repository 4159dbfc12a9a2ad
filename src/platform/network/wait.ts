import { onNetworkChange } from './network'

export const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))

/** Resolves after the given time, or earlier if the device comes back online. */
export function waitOrReconnect(ms: number) {
  return new Promise<void>((resolve) => {
    let wasOffline = false
    const finish = () => {
      clearTimeout(timer)
      unsubscribe()
      resolve()
    }
    const unsubscribe = onNetworkChange(({ isInternetReachable }) => {
      if (!isInternetReachable) wasOffline = true
      else if (wasOffline) finish()
    })
    const timer = setTimeout(finish, ms)
  })
}
