import OneTrust, { OTConsentInteraction } from 'react-native-onetrust-cmp'
import type { ConsentSettings } from './consentSdk.types'

export async function initializeOneTrustSDK({ storageLocation, appId, language }: ConsentSettings) {
  // The app draws its own banner.
  const answer = await OneTrust.startSDK(storageLocation, appId, language, {}, false)
  const { status, error } = answer as { status: boolean; error?: string }
  if (!status) throw new Error(`The consent service did not start: ${error}`)
}

/** The SDK doesn't tell of taps in its preference centre, only of the choices that were saved there. */
const actionListeners = new Set<(action: string) => void>()
let wasPreferenceCenterOpened = false
let actionTimer: ReturnType<typeof setTimeout> | undefined

/** By then the app has taken over all of them. */
const ACTION_DELAY = 1000

function tellAction() {
  if (!wasPreferenceCenterOpened) return
  clearTimeout(actionTimer)
  actionTimer = setTimeout(() => {
    for (const tell of actionListeners) tell('consent-saved')
  }, ACTION_DELAY)
}

/** Tells each change that the viewer makes; gives a function that ends it, for one can listen at a time. */
export function subscribeToConsentChanges(
  categoryIds: string[],
  callback: (categoryId: string, isConsented: boolean) => void,
) {
  OneTrust.setBroadcastAllowedValues(categoryIds)
  const subscriptions = categoryIds.map((id) =>
    OneTrust.listenForConsentChanges(id, (_, consent) => {
      callback(id, consent === 1)
      tellAction()
    }),
  )
  return () => {
    for (const subscription of subscriptions) subscription.remove()
    // Their native receiver would stay.
    OneTrust.stopListeningForConsentChanges()
  }
}

/** Nothing while the viewer hasn't decided. */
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

/** Erases everything that the service has stored on the device. */
export const clearOneTrustData = () => OneTrust.clearOTSDKData()

/** The service's own screen, where the viewer reviews and changes what they allow. */
export function showPreferenceCenterUI() {
  wasPreferenceCenterOpened = true
  OneTrust.showPreferenceCenterUI({})
}

/** Tells what the viewer does on that screen; gives a function that ends it. */
export function subscribePreferenceCenterActions(callback: (action: string) => void) {
  wasPreferenceCenterOpened = false
  actionListeners.add(callback)
  return () => void actionListeners.delete(callback)
}
