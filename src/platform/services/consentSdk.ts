import OneTrust, { OTConsentInteraction } from 'react-native-onetrust-cmp'
import type { ConsentSettings } from './consentSdk.types'

export async function initializeOneTrustSDK({ storageLocation, appId, language }: ConsentSettings) {
  const showsBanner = false // The app draws its own.
  const result = await OneTrust.startSDK(storageLocation, appId, language, {}, showsBanner)
  const { status, error } = result as { status: boolean; error?: string }
  if (!status) throw new Error(`The consent service did not start: ${error}`)
}

/**
 * Workaround: react-native-onetrust-cmp 202506.1.0 doesn't report actions in its preference centre. After it was
 * opened, changed choices therefore count as the action "consent-saved".
 */
const actionListeners = new Set<(action: string) => void>()
let wasPreferenceCenterOpened = false
let actionTimer: ReturnType<typeof setTimeout> | undefined

/** Gives the app time to store all changed choices before the action is reported. */
const ACTION_DELAY_MS = 1000

function reportAction() {
  if (!wasPreferenceCenterOpened) return
  clearTimeout(actionTimer)
  actionTimer = setTimeout(() => {
    for (const listener of actionListeners) listener('consent-saved')
  }, ACTION_DELAY_MS)
}

/**
 * Reports each choice that the viewer changes. Returns a function that unsubscribes. Supports one subscriber at a
 * time.
 */
export function subscribeToConsentChanges(
  categoryIds: string[],
  callback: (categoryId: string, isConsented: boolean) => void,
) {
  OneTrust.setBroadcastAllowedValues(categoryIds)
  const subscriptions = categoryIds.map((id) =>
    OneTrust.listenForConsentChanges(id, (_, consent) => {
      callback(id, consent === 1)
      reportAction()
    }),
  )
  return () => {
    for (const subscription of subscriptions) subscription.remove()
    // Otherwise the SDK's native code would keep listening.
    OneTrust.stopListeningForConsentChanges()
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

/** Opens the SDK's own screen, where viewers can change their choices. */
export function showPreferenceCenterUI() {
  wasPreferenceCenterOpened = true
  OneTrust.showPreferenceCenterUI({})
}

/** Reports what the viewer does in the preference centre. Returns a function that unsubscribes. */
export function subscribePreferenceCenterActions(callback: (action: string) => void) {
  wasPreferenceCenterOpened = false
  actionListeners.add(callback)
  return () => void actionListeners.delete(callback)
}
