import { replaceEqualDeep } from '@tanstack/react-query'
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
import { readProgress, type SeriesProgress } from '@/contract/records/progress'
import { readVariant } from '@/contract/toggles'
import type { RootState } from './slices'
import type { PopupItem } from './slices/popupScheduleSlice'

/** Returns the reader of a field, or undefined if the field isn't stored. */
type FindReader = (field: string) => ((value: unknown) => unknown) | undefined

const fieldsOf =
  <Slice>(readers: { [Field in keyof Slice]-?: Reader<NonNullable<Slice[Field]>> }): FindReader =>
  (field) =>
    Object.hasOwn(readers, field) ? readers[field as keyof Slice] : undefined

type LocalData = RootState['persistedLocalData']
type Stored<Field extends keyof LocalData> = NonNullable<LocalData[Field]>

/** Earlier releases stored `isTurningAutoUnlockOff: true` instead of `autoUnlockChoice: false`. */
const readStoredProgress: Reader<SeriesProgress> = (stored) => {
  if (!isRecord(stored) || !stored.isTurningAutoUnlockOff) return readProgress(stored)
  return readProgress({ ...stored, isTurningAutoUnlockOff: undefined, autoUnlockChoice: false })
}

/** The fields of the store that the next launch restores. `consentPersistence.ts` stores the consent choices. */
const storedSlices = {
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
  seriesProgress: () => readStoredProgress,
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
} satisfies { [Slice in keyof RootState]?: FindReader }

type Slice = keyof typeof storedSlices
const slices = Object.keys(storedSlices) as Slice[]

/**
 * Values by their storage key, such as "seriesProgress/7". Each field of a slice has its own key, so that browser tabs
 * don't overwrite each other's changes.
 */
export type Fields = Map<string, unknown>

/** Returns undefined if this isn't the key of a stored field. */
export function findReader(key: string) {
  const [slice = '', field = ''] = key.split('/')
  return Object.hasOwn(storedSlices, slice) ? storedSlices[slice as Slice](field) : undefined
}

export function listFields(state: { [Name in Slice]?: object }, from = slices): Fields {
  const fields = from.flatMap((slice) =>
    Object.entries(state[slice] ?? {}).map(([field, value]) => [`${slice}/${field}`, value] as const),
  )
  return new Map(fields.filter(([key]) => findReader(key)))
}

/** Returns the keys of the fields that were changed, added or removed. */
export function listChanges(before: RootState, state: RootState) {
  const changed = slices.filter((slice) => state[slice] !== before[slice])
  const [old, fields] = [listFields(before, changed), listFields(state, changed)]
  // Compares by value, because each response with the viewer's progress replaces the progress in all series.
  const keys = new Set([...old.keys(), ...fields.keys()])
  return [...keys].filter((key) => replaceEqualDeep(old.get(key), fields.get(key)) !== old.get(key))
}

/** Returns the state with these fields, except for invalid ones. Returns the same state if nothing changes. */
export function applyFields(state: RootState, fields: Fields): RootState {
  const changed: Record<string, Record<string, unknown>> = {}
  for (const [key, stored] of fields) {
    const value = findReader(key)?.(stored)
    if (value === INVALID) continue
    const [slice, field] = key.split('/') as [Slice, string]
    changed[slice] ??= { ...state[slice] }
    changed[slice][field] = value
  }
  // Keeps all equal parts, because responses with progress are compared with the stored progress by reference.
  return replaceEqualDeep(state, { ...state, ...changed })
}
