import OneTrust, { OTConsentInteraction } from 'react-native-onetrust-cmp'
import type { ConsentSettings } from './consentSdk.types'

export async function initializeOneTrustSDK({ storageLocation, appId, language }: ConsentSettings) {
  const showsBanner = false // The app draws its own.
  const result = await OneTrust.startSDK(storageLocation, appId, language, {}, showsBanner)
  const { status, error } = result as { status: boolean; error?: string }
  if (!status) throw new Error(`The consent service did not start: ${error}`)
}

/** The SDK reports each choice separately. After this time, it has reported all that the viewer has saved together. */
const SAVE_DURATION_MS = 1000

let onPreferenceCenterFinished = () => {}

/** Reports each choice that the viewer changes. */
export function subscribeToConsentChanges(
  categoryIds: string[],
  callback: (categoryId: string, isConsented: boolean) => void,
) {
  OneTrust.setBroadcastAllowedValues(categoryIds)
  for (const id of categoryIds) {
    OneTrust.listenForConsentChanges(id, (_, consent) => {
      callback(id, consent === 1)
      setTimeout(onPreferenceCenterFinished, SAVE_DURATION_MS)
      onPreferenceCenterFinished = () => {}
    })
  }
}

/** Returns whether the viewer has consented, or undefined if they haven't chosen yet. */
export async function getConsentStatusForCategory(categoryId: string) {
  const status = await OneTrust.getConsentStatusForCategory(categoryId)
  return status === 1 || (status === 0 ? false : undefined)
}

export const shouldShowBanner = () => OneTrust.shouldShowBanner()

export const acceptAllConsent = async () => {
  await OneTrust.saveConsent(OTConsentInteraction.bannerAllowAll)
}

export const declineAllConsent = async () => {
  await OneTrust.saveConsent(OTConsentInteraction.bannerRejectAll)
}

export const clearOneTrustData = () => OneTrust.clearOTSDKData()

/**
 * Opens the SDK's own screen, where viewers can change their choices. `onFinished` is never called if they close the
 * screen without a change, because react-native-onetrust-cmp 202506.1.0 doesn't report that.
 */
export function showPreferenceCenterUI(onFinished = () => {}) {
  onPreferenceCenterFinished = onFinished
  OneTrust.showPreferenceCenterUI({})
}
