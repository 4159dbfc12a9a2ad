import { morvelaTVSupportedLanguageCodes } from '@/contract/languageCodes'
import {
  boolean,
  INVALID,
  isRecord,
  listOf,
  mapOf,
  nullable,
  number,
  object,
  oneOf,
  type Reader,
  string,
  withDefault,
} from '@/contract/readers'
import { readProgress } from '@/contract/records/progress'
import { readVariant } from '@/contract/toggles'
import type { RootState } from './slices'
import { type ConsentPreferences, OneTrustConsentStatus } from './slices/oneTrustSlice'
import type { PopupItem } from './slices/popupScheduleSlice'

/** Creates a reader that returns a slice without its invalid fields. */
function fieldsOf<Slice>(readers: { [Field in keyof Slice]-?: Reader<NonNullable<Slice[Field]>> }) {
  const named = Object.entries(readers) as [string, Reader<unknown>][]
  const read: Reader<Partial<Slice>> = (value) => {
    if (!isRecord(value)) return INVALID
    const fields = named.map(([name, readField]) => [name, readField(value[name])])
    return Object.fromEntries(fields.filter(([, field]) => field !== INVALID)) as Partial<Slice>
  }
  return read
}

type LocalData = RootState['persistedLocalData']
type Stored<Field extends keyof LocalData> = NonNullable<LocalData[Field]>

const { GIVEN, DENIED, NOT_YET_GATHERED } = OneTrustConsentStatus
const consent = withDefault(oneOf([GIVEN, DENIED, NOT_YET_GATHERED]), NOT_YET_GATHERED)

/** The parts of the store that are kept for the next launch. Fields that aren't listed here are not stored. */
export const storedSlices = {
  root: {
    devMenu: fieldsOf<RootState['devMenu']>({
      abTestOverrides: mapOf(readVariant),
      favoriteABTestFlagKeys: listOf(string),
      isForcedUniversalControl: boolean,
      featureOneTrustEnabled: boolean,
      userCallOverrides: object({}),
    }),
    persistedLocalData: fieldsOf<LocalData>({
      adData: object({ adId: string, platformAdId: string }),
      pendingEmailVerification: boolean,
      notificationsPermissionGranted: boolean,
      language: oneOf(morvelaTVSupportedLanguageCodes),
      visitorInfo: object({ visitorId: string, visitId: string }),
      rateUsModalInfo: object({
        shownCount: withDefault(number, 0),
        lastShownTimestamp: nullable(number),
        showHistory: withDefault(listOf(number), []),
      }),
      countdownScreen: object({ shown: boolean }),
      timezoneOffset: number,
      isTimezoneSent: boolean,
      scrollingIntroShown: boolean,
      subscribedToMarketingEmails: boolean,
      discoveryShownCount: number,
      showManuallyChangedUserIdModal: boolean,
      overriddenTimeDeltaMS: number,
      morvelaShelf: object<Stored<'morvelaShelf'>>({ progress: mapOf(number) }),
      regionCode: string,
      storeCountryCode: string,
      storeCountryCodeOverride: string,
      userIdManuallyChangedTo: string,
      manuallyChangedPreviousUserId: string,
      hasSeenAcquisitionSurvey: boolean,
      screenBeforeBackgroundAppState: string,
      lastWatchedSeries: object<Stored<'lastWatchedSeries'>>({ seriesId: number, seriesSlug: string }),
    }),
    seriesProgress: mapOf(readProgress),
    onboarding: fieldsOf<RootState['onboarding']>({
      didCompleteOnboarding: boolean,
      hasUnleashStarted: boolean,
      genreSelected: string,
    }),
    forYouHistory: fieldsOf<RootState['forYouHistory']>({ viewedItems: mapOf(listOf(number)) }),
    popupSchedule: fieldsOf<RootState['popupSchedule']>({
      popupItems: mapOf(
        object<PopupItem>({
          id: string,
          navigationData: object<PopupItem['navigationData']>({ route: string, params: mapOf(string) }),
          history: object<PopupItem['history']>({ timesShown: number }),
        }),
      ),
      lastPopupShownAtMs: number,
      isEvaluating: boolean,
    }),
  },
  oneTrust: {
    // `isInitialized` is left out, because the consent service has to start again in each launch.
    oneTrust: fieldsOf<Omit<RootState['oneTrust'], 'isInitialized'>>({
      isOneTrustEnabled: boolean,
      preferences: object<ConsentPreferences>({
        necessary: consent,
        performance: consent,
        functional: consent,
        targeting: consent,
        socialMedia: consent,
      }),
      showConsentBanner: boolean,
      consentFlowCompleted: boolean,
    }),
  },
}
