import { morvelaTVSupportedLanguageCodes } from '@/contract/languageCodes'
import {
  isRecord,
  listOf,
  mapOf,
  nullable,
  number,
  oneOf,
  or,
  type Reader,
  record,
  text,
  truth,
  wrong,
} from '@/contract/readers'
import { readProgress } from '@/contract/records/progress'
import { readVariant } from '@/contract/toggles'
import type { RootState } from './slices'
import { type ConsentPreferences, OneTrustConsentStatus } from './slices/oneTrustSlice'
import type { PopupItem } from './slices/popupScheduleSlice'

/** Reads a slice without its invalid fields. */
function fieldsOf<Slice>(readers: { [Field in keyof Slice]-?: Reader<Required<Slice>[Field]> }) {
  const named = Object.entries(readers) as [string, Reader<unknown>][]
  const read: Reader<Partial<Slice>> = (value) => {
    if (!isRecord(value)) return wrong
    const fields = named.map(([name, readField]) => [name, readField(value[name])])
    return Object.fromEntries(fields.filter(([, field]) => field !== wrong)) as Partial<Slice>
  }
  return read
}

type LocalData = RootState['persistedLocalData']
type Stored<Field extends keyof LocalData> = NonNullable<LocalData[Field]>

const { GIVEN, DENIED, NOT_YET_GATHERED } = OneTrustConsentStatus
const consent = or(oneOf([GIVEN, DENIED, NOT_YET_GATHERED]), NOT_YET_GATHERED)

/** The persisted records with their slices. Fields without a reader are neither stored nor restored. */
export const storedSlices = {
  root: {
    devMenu: fieldsOf<RootState['devMenu']>({
      abTestOverrides: mapOf(readVariant),
      favoriteABTestFlagKeys: listOf(text),
      isForcedUniversalControl: truth,
      featureOneTrustEnabled: truth,
      userCallOverrides: record({}),
    }),
    persistedLocalData: fieldsOf<LocalData>({
      adData: record({ adId: text, platformAdId: text }),
      pendingEmailVerification: truth,
      notificationsPermissionGranted: truth,
      language: oneOf(morvelaTVSupportedLanguageCodes),
      visitorInfo: record({ visitorId: text, visitId: text }),
      rateUsModalInfo: record({
        shownCount: or(number, 0),
        lastShownTimestamp: nullable(number),
        showHistory: or(listOf(number), []),
      }),
      countdownScreen: record({ shown: truth }),
      timezoneOffset: number,
      scrollingIntroShown: truth,
      subscribedToMarketingEmails: truth,
      discoveryShownCount: number,
      showManuallyChangedUserIdModal: truth,
      overriddenTimeDeltaMS: number,
      morvelaShelf: record<Stored<'morvelaShelf'>>({ progress: mapOf(number) }),
      regionCode: text,
      storeCountryCode: text,
      storeCountryCodeOverride: text,
      userIdManuallyChangedTo: text,
      manuallyChangedPreviousUserId: text,
      hasSeenAcquisitionSurvey: truth,
      screenBeforeBackgroundAppState: text,
      lastWatchedSeries: record<Stored<'lastWatchedSeries'>>({ seriesId: number, seriesSlug: text }),
    }),
    seriesProgress: mapOf(readProgress),
    onboarding: fieldsOf<RootState['onboarding']>({
      didCompleteOnboarding: truth,
      hasUnleashStarted: truth,
      genreSelected: text,
    }),
    forYouHistory: fieldsOf<RootState['forYouHistory']>({ viewedItems: mapOf(listOf(number)) }),
    popupSchedule: fieldsOf<RootState['popupSchedule']>({
      popupItems: mapOf(
        record<PopupItem>({
          id: text,
          navigationData: record<PopupItem['navigationData']>({ route: text, params: mapOf(text) }),
          history: record<PopupItem['history']>({ timesShown: number }),
        }),
      ),
      lastPopupShownAtMs: number,
      isEvaluating: truth,
    }),
  },
  oneTrust: {
    // `isInitialized` is left out, because the consent service starts with each launch.
    oneTrust: fieldsOf<Omit<RootState['oneTrust'], 'isInitialized'>>({
      isOneTrustEnabled: truth,
      preferences: record<ConsentPreferences>({
        necessary: consent,
        performance: consent,
        functional: consent,
        targeting: consent,
        socialMedia: consent,
      }),
      showConsentBanner: truth,
      consentFlowCompleted: truth,
    }),
  },
}
