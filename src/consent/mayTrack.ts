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

const readStatus = (service: TrackingService, { oneTrust }: RootState) =>
  oneTrust.preferences[requiredCategories[service]]

/** False if the consent service doesn't know the required category, or hasn't responded yet. */
export const hasDecided = (service: TrackingService, state: RootState) =>
  isConsentKnown(state) && readStatus(service, state) !== NOT_YET_GATHERED

/**
 * Until this is true, the app doesn't change whether a service may track the viewer. Branch has to wait for the
 * viewer's decision, because it deletes undelivered links when its tracking is disabled.
 */
const isSettingDue: Record<TrackingService, (state: RootState) => boolean> = {
  adjust: isConsentKnown,
  branch: (state) => hasDecided('branch', state),
  iterable: ({ oneTrust }) => oneTrust.isInitialized,
}

/** Returns whether a service may track the viewer, or undefined if it has to keep its current setting. */
export const readTrackingSetting = (service: TrackingService, state: RootState) =>
  isSettingDue[service](state) ? readStatus(service, state) === GIVEN : undefined

/**
 * Ask this before you send data about a viewer to an outside service. The only exception is their id: Iterable's SDK
 * always needs it for push notifications.
 */
export const mayTrack = (service: TrackingService, state: RootState) =>
  readTrackingSetting(service, state) === true
