import {
  type ConsentCategory,
  type ConsentPreferences,
  OneTrustConsentStatus,
} from '@/state/slices/oneTrustSlice'
import { consentCategories, toConsentStatus } from './consentStatus'

const { GIVEN, DENIED, NOT_YET_GATHERED } = OneTrustConsentStatus

/** The phases of asking for the viewer's consent. A launch, a sign-out and a reset start with "asking". */
export type ConsentPhase =
  | 'asking'
  /** A service hasn't responded in time. Its late response is still applied. */
  | 'continued without answer'
  | 'settled'

/** Why the consent service hasn't returned the viewer's choices. */
export type MissingAnswer =
  | 'timeout'
  /** The main service has disabled the consent service on this device. */
  | 'disabled'
  | 'failure'

interface KnownChoices {
  /** The choices in the store before the app asked. */
  previous: ConsentPreferences
  /** The choices in the store now. */
  current: ConsentPreferences
}

const mapCategories = (getStatus: (name: ConsentCategory) => OneTrustConsentStatus) =>
  Object.fromEntries(consentCategories.map((name) => [name, getStatus(name)])) as ConsentPreferences

/** Decides what the app may track without an answer from the consent service. */
export function continueWithoutAnswer(
  cause: MissingAnswer,
  { previous, current }: KnownChoices,
): { phase: ConsentPhase; preferences: ConsentPreferences } {
  switch (cause) {
    case 'timeout':
      return { phase: 'continued without answer', preferences: previous }
    case 'disabled':
      return { phase: 'settled', preferences: mapCategories(() => GIVEN) }
    case 'failure': {
      const wasRefused = (name: ConsentCategory) => [previous[name], current[name]].includes(DENIED)
      return { phase: 'settled', preferences: mapCategories((name) => (wasRefused(name) ? DENIED : GIVEN)) }
    }
  }
}

/** If everything is allowed, the app doesn't need the consent service any more. */
export const isEverythingAllowed = (preferences: ConsentPreferences) =>
  consentCategories.every((name) => preferences[name] === GIVEN)

/** Converts the consent service's answer for one category. `previous` is the viewer's previous choice. */
export function readChoice(
  isConsented: boolean | undefined,
  { previous, isBannerDue }: { previous: OneTrustConsentStatus; isBannerDue: boolean },
) {
  const status = toConsentStatus(isConsented)
  // While the banner is due, the consent service also returns "denied" for viewers who haven't answered yet.
  return isBannerDue && status === DENIED && previous !== DENIED ? NOT_YET_GATHERED : status
}
