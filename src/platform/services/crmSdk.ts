import { Iterable, IterableConfig, IterableInAppShowResponse } from '@iterable/react-native-sdk'
import { pushDelegate } from '../pushes/pushDelegate'
import type { CrmPush, CrmSdkSettings } from './crmSdk.types'

let markStarted = () => {}
const started = new Promise<void>((resolve) => {
  markStarted = resolve
})

export const hasCrmSdk = (apiKey: string) => apiKey !== ''

export async function startCrmSdk({ apiKey, scheme, onLink }: CrmSdkSettings) {
  const config = new IterableConfig()
  config.logReactNativeSdkCalls = false
  config.allowedProtocols = [scheme]
  config.urlHandler = onLink
  config.customActionHandler = () => false
  // The app draws in-app messages itself.
  config.inAppHandler = () => IterableInAppShowResponse.skip
  const start = Iterable.initialize(apiKey, config)
  // Workaround: @iterable/react-native-sdk 2.2.1 blocks Android's main thread for up to 2 s per unread message, while
  // it waits for `inAppHandler`.
  Iterable.inAppManager.setAutoDisplayPaused(true)
  // On iOS `start` only resolves after the in-app messages have loaded, but links can be opened earlier.
  markStarted()
  await start
}

/** Pass null after a sign-out. */
export const setCrmUser = (userId: string | null) => Iterable.setUserId(userId)

/** Passes the target of a tracked link to the `onLink` of `startCrmSdk`. */
export async function openCrmLink(url: string) {
  await started
  await Iterable.handleAppLink(url)
}

/**
 * Calls the listener with pushes of the CRM (Iterable) that arrive while the app is in the foreground. The system
 * doesn't show these pushes as long as there is a listener, so the app has to show them.
 */
export function addForegroundMessageListener(listener: (push: CrmPush) => void) {
  const subscription = pushDelegate?.addListener('onForegroundMessage', listener)
  return () => subscription?.remove()
}
