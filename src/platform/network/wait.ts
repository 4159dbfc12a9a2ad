import { onNetworkChange } from './network'

export const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))

/** Calls the listener whenever the device comes back online. Returns a function that removes it. */
export function onReconnect(listener: () => void) {
  let wasOffline = false
  return onNetworkChange(({ isInternetReachable }) => {
    const isBack = wasOffline && isInternetReachable
    wasOffline = !isInternetReachable
    if (isBack) listener()
  })
}

/** Resolves after the given time, or earlier if the device comes back online. */
export function waitOrReconnect(ms: number) {
  return new Promise<void>((resolve) => {
    const finish = () => {
      clearTimeout(timer)
      unsubscribe()
      resolve()
    }
    const unsubscribe = onReconnect(finish)
    const timer = setTimeout(finish, ms)
  })
}
