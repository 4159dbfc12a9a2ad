import { type ConsentCategory, OneTrustConsentStatus } from '@/state/slices/oneTrustSlice'
import type { RootState } from '@/state/store'

const { GIVEN, NOT_YET_GATHERED } = OneTrustConsentStatus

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

/** The viewer's decision on an outside service. Undefined until the app has asked for consent in this launch. */
export function readConsent(service: TrackingService, state: RootState) {
  if (!state.oneTrust.isInitialized) return undefined
  return isConsentKnown(state) ? state.oneTrust.preferences[requiredCategories[service]] : NOT_YET_GATHERED
}

/**
 * Ask this before you send data about a viewer to an outside service. The only exception is their id: Iterable's SDK
 * always needs it for push notifications.
 */
export const mayTrack = (service: TrackingService, state: RootState) => readConsent(service, state) === GIVEN

export const hasDecided = (service: TrackingService, state: RootState) =>
  (readConsent(service, state) ?? NOT_YET_GATHERED) !== NOT_YET_GATHERED
