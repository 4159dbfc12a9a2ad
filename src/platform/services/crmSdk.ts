import { Iterable, IterableConfig, IterableInAppShowResponse } from '@iterable/react-native-sdk'
import { pushDelegate } from '../pushes/pushDelegate'
import type { CrmPush, CrmSdkSettings } from './crmSdk.types'

let markStarted = () => {}
const started = new Promise<void>((resolve) => {
  markStarted = resolve
})

/** A build without a key does without the SDK. */
export const hasCrmSdk = (apiKey: string) => apiKey !== ''

export async function startCrmSdk({ apiKey, scheme, onLink }: CrmSdkSettings) {
  const config = new IterableConfig()
  config.logReactNativeSdkCalls = false
  config.allowedProtocols = [scheme]
  config.urlHandler = onLink
  config.customActionHandler = () => false
  // The app draws them itself.
  config.inAppHandler = () => IterableInAppShowResponse.skip
  const start = Iterable.initialize(apiKey, config)
  // Or Android's main thread would stop at each unread one, up to 2 s, for the answer above.
  Iterable.inAppManager.setAutoDisplayPaused(true)
  // An iPhone answers only once it has the CRM's messages. Links needn't wait for them.
  markStarted()
  await start
}

/** Null: nobody. */
export const setCrmUser = (userId: string | null) => Iterable.setUserId(userId)

/** Finds out what a tracked link stands for, and opens that. */
export async function openCrmLink(url: string) {
  await started
  await Iterable.handleAppLink(url)
}

/** Called for the CRM's pushes that come while the app is in front: whoever listens draws them. */
export function addForegroundMessageListener(listener: (push: CrmPush) => void) {
  const subscription = pushDelegate?.addListener('onForegroundMessage', listener)
  return () => subscription?.remove()
}
