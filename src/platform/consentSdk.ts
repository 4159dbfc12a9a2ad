import OneTrust from 'react-native-onetrust-cmp'
import type { ConsentSettings } from './consentSdk.types'

export async function initializeOneTrustSDK({ storageLocation, appId, language }: ConsentSettings) {
  // The app draws its own banner.
  const answer = await OneTrust.startSDK(storageLocation, appId, language, {}, false)
  const { status, error } = answer as { status: boolean; error?: string }
  if (!status) throw new Error(`The consent service did not start: ${error}`)
}

/** Tells each change that the viewer makes; gives a function that ends it. */
export function subscribeToConsentChanges(
  categoryIds: string[],
  callback: (categoryId: string, isConsented: boolean) => void,
) {
  OneTrust.setBroadcastAllowedValues(categoryIds)
  const subscriptions = categoryIds.map((id) =>
    OneTrust.listenForConsentChanges(id, (_, consent) => callback(id, consent === 1)),
  )
  return () => {
    for (const subscription of subscriptions) subscription.remove()
  }
}

/** Nothing while the viewer hasn't decided. */
export async function getConsentStatusForCategory(categoryId: string) {
  const status = await OneTrust.getConsentStatusForCategory(categoryId)
  return status === 1 || (status === 0 ? false : undefined)
}

export const shouldShowBanner = () => OneTrust.shouldShowBanner()

/** Erases everything that the service has stored on the device. */
export const clearOneTrustData = () => OneTrust.clearOTSDKData()

/** The service's own screen, where the viewer reviews and changes what they allow. */
export const showPreferenceCenterUI = () => OneTrust.showPreferenceCenterUI({})
