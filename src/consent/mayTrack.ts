import { type ConsentCategory, OneTrustConsentStatus } from '@/state/slices/oneTrustSlice'
import type { RootState } from '@/state/store'

const { GIVEN, DENIED, NOT_YET_GATHERED } = OneTrustConsentStatus

/** The outside services that need the viewer's consent, and the category that allows each of them. */
const requiredCategories = {
  adjust: 'socialMedia',
  branch: 'socialMedia',
  iterable: 'functional',
} satisfies Record<string, ConsentCategory>

export type TrackingService = keyof typeof requiredCategories

/** Deep links wait until this is true. It can already be true from an earlier launch. */
export const isConsentResolved = ({ oneTrust }: RootState) => oneTrust.consentFlowCompleted

/** True if the app has asked for consent in this launch, and the viewer has answered the banner or doesn't need to. */
export const isConsentKnown = ({ oneTrust }: RootState) =>
  oneTrust.isInitialized && oneTrust.consentFlowCompleted && !oneTrust.showConsentBanner

/** Everything is allowed while consent isn't needed. Refusals stay stored for when it is needed again. */
const readStatus = (service: TrackingService, { oneTrust }: RootState) =>
  oneTrust.isOneTrustEnabled ? oneTrust.preferences[requiredCategories[service]] : GIVEN

/** False if the consent service doesn't know the required category, or hasn't responded yet. */
export const hasDecided = (service: TrackingService, state: RootState) =>
  isConsentKnown(state) && readStatus(service, state) !== NOT_YET_GATHERED

/**
 * Ask this before you send data about a viewer to an outside service. The only exception is their id: Iterable's SDK
 * always needs it for push notifications.
 */
export function mayTrack(service: TrackingService, state: RootState) {
  // Iterable also follows the consent service's default values while the banner is open.
  const isKnown = service === 'iterable' ? state.oneTrust.isInitialized : isConsentKnown(state)
  return isKnown && readStatus(service, state) === GIVEN
}

/** Returns whether a service may track the viewer, or undefined if it has to keep its current setting. */
export function readTrackingSetting(service: TrackingService, state: RootState) {
  if (!state.oneTrust.isInitialized) return undefined
  const isAllowed = mayTrack(service, state)
  // Branch deletes undelivered links when its tracking is disabled, so only a refusal may disable it.
  if (service === 'branch' && !isAllowed && readStatus(service, state) !== DENIED) return undefined
  return isAllowed
}
