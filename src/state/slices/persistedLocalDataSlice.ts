import { createSlice, type PayloadAction } from '@reduxjs/toolkit'
import type { LanguageCode } from '@/contract/languages'
import { getDefaultLanguage } from '@/texts/defaultLanguage'
import { getCurrentTimezoneOffset } from '../timezone'
import { updateLocalSeriesProgress } from './seriesProgressSlice'
import { viewerChanged } from './userSlice'

const YEAR = 365 * 24 * 60 * 60 * 1000

type LastWatchedSeries = {
  seriesId: number
  seriesSlug: string
  episodeId?: number
  episodeNumber?: number
  branchId: number
  branchName: string
  currentPosition?: number
  metadataTestVariantId: string
  metadataTestVariantName: string
}

/** Reset to these values when the viewer changes. */
const viewerData = {
  /** If true, the home screen opens the email verification the next time it gains focus. */
  pendingEmailVerification: false,
  subscribedToMarketingEmails: false,
  /**
   * False until the service has received the time zone offset for this viewer. `timezoneOffset` itself isn't reset,
   * because it is a header of every request.
   */
  isTimezoneSent: false,
  /** The last episode opened in the Morvela reader, by series id. */
  morvelaShelf: undefined as { progress: Record<string, number> } | undefined,
  lastWatchedSeries: undefined as LastWatchedSeries | undefined,
}

/** Only reset by a sign-out. Settings that must survive a sign-out belong in `state/storage/localStorage.ts`. */
type DeviceData = {
  adData: { adId: string; platformAdId: string; idfv?: string; idfa?: string; googleAdId?: string }
  notificationsPermissionGranted: boolean
  language: LanguageCode
  visitorInfo: { visitorId: string; visitId: string }
  rateUsModalInfo: {
    shouldShowAfterOneEpisode: boolean
    shouldShowBeforeNextEpisode: boolean
    shownCount: number
    responseReceived: boolean
    /** In ms since the epoch, like `showHistory`. */
    lastShownTimestamp: number | null
    /** When the rating prompt was shown, oldest first. */
    showHistory: number[]
  }
  countdownScreen: { shown: boolean }
  /** The time zone offset that was last sent to the service, in minutes. */
  timezoneOffset: number
  scrollingIntroShown: boolean
  discoveryShownCount: number
  showManuallyChangedUserIdModal: boolean
  /** Difference between the device clock and the one set in the developer menu. */
  overriddenTimeDeltaMS: number
  regionCode?: string
  storeCountryCode?: string
  storeCountryCodeOverride?: string
  userIdManuallyChangedTo?: string
  manuallyChangedPreviousUserId?: string
  hasSeenAcquisitionSurvey?: boolean
  screenBeforeBackgroundAppState?: string
}

const initialState: typeof viewerData & DeviceData = {
  ...viewerData,
  adData: { adId: '', platformAdId: '' },
  notificationsPermissionGranted: false,
  language: getDefaultLanguage(),
  visitorInfo: { visitorId: '', visitId: '' },
  rateUsModalInfo: {
    shouldShowAfterOneEpisode: false,
    shouldShowBeforeNextEpisode: false,
    shownCount: 0,
    responseReceived: false,
    lastShownTimestamp: null,
    showHistory: [],
  },
  countdownScreen: { shown: false },
  // Not a real offset, because the service has not received one yet.
  timezoneOffset: -99,
  scrollingIntroShown: false,
  discoveryShownCount: 0,
  showManuallyChangedUserIdModal: true,
  overriddenTimeDeltaMS: 0,
}

export const persistedLocalDataSlice = createSlice({
  name: 'persistedLocalData',
  initialState,
  reducers: {
    setVisitorInfo(state, { payload }: PayloadAction<DeviceData['visitorInfo']>) {
      state.visitorInfo = payload
    },
    setVisitId(state, { payload }: PayloadAction<string>) {
      state.visitorInfo.visitId = payload
    },
    setMorvelaShelfBookCurrentEpisode(
      state,
      { payload }: PayloadAction<{ seriesId: string | number; currentEpisode: number }>,
    ) {
      state.morvelaShelf ??= { progress: {} }
      state.morvelaShelf.progress[payload.seriesId] = payload.currentEpisode
    },
    setLanguage(state, { payload }: PayloadAction<LanguageCode>) {
      state.language = payload
    },
    setAdData(state, { payload }: PayloadAction<DeviceData['adData']>) {
      state.adData = payload
    },
    setNotificationsPermissionGranted(state, { payload }: PayloadAction<{ granted: boolean }>) {
      state.notificationsPermissionGranted = payload.granted
    },
    refreshTimezoneOffset(state) {
      state.timezoneOffset = getCurrentTimezoneOffset()
      state.isTimezoneSent = true
    },
    rateUsModalResponseReceived(state) {
      state.rateUsModalInfo.responseReceived = true
    },
    setShouldShowAfterOneEpisode(state, { payload }: PayloadAction<{ shouldShowAfterOneEpisode: boolean }>) {
      state.rateUsModalInfo.shouldShowAfterOneEpisode = payload.shouldShowAfterOneEpisode
    },
    setShouldShowBeforeNextEpisode(
      state,
      { payload }: PayloadAction<{ shouldShowBeforeNextEpisode: boolean }>,
    ) {
      state.rateUsModalInfo.shouldShowBeforeNextEpisode = payload.shouldShowBeforeNextEpisode
    },
    recordRateUsModalShown({ rateUsModalInfo }) {
      const now = Date.now()
      rateUsModalInfo.lastShownTimestamp = now
      rateUsModalInfo.showHistory.push(now)
      rateUsModalInfo.shownCount += 1
    },
    clearOldShowHistory({ rateUsModalInfo }) {
      const yearAgo = Date.now() - YEAR
      rateUsModalInfo.showHistory = rateUsModalInfo.showHistory.filter((shownAt) => shownAt > yearAgo)
    },
    setRateUsModalTimestamp(state, { payload }: PayloadAction<number>) {
      state.rateUsModalInfo.lastShownTimestamp = payload
    },
    clearRateUsModalResponse(state) {
      state.rateUsModalInfo.responseReceived = false
    },
    /** Resets everything except `shouldShowAfterOneEpisode` and `shouldShowBeforeNextEpisode`. */
    resetRateUsModalState({ rateUsModalInfo }) {
      rateUsModalInfo.lastShownTimestamp = null
      rateUsModalInfo.showHistory = []
      rateUsModalInfo.responseReceived = false
      rateUsModalInfo.shownCount = 0
    },
    setScrollingIntroShown(state, { payload }: PayloadAction<boolean>) {
      state.scrollingIntroShown = payload
    },
    setRegionCode(state, { payload }: PayloadAction<string>) {
      state.regionCode = payload
    },
    setSubscribedToMarketingEmails(state, { payload }: PayloadAction<{ subscribe: boolean }>) {
      state.subscribedToMarketingEmails = payload.subscribe
    },
    setStoreCountryCode(state, { payload }: PayloadAction<string>) {
      state.storeCountryCode = payload
    },
    setStoreCountryOverride(state, { payload }: PayloadAction<string | undefined>) {
      state.storeCountryCodeOverride = payload
    },
    setUserIdManuallyChangedTo(state, { payload }: PayloadAction<string | undefined>) {
      state.userIdManuallyChangedTo = payload
    },
    setManuallyChangedPreviousUserId(state, { payload }: PayloadAction<string | undefined>) {
      state.manuallyChangedPreviousUserId = payload
    },
    setShowManuallyChangedUserIdModal(state, { payload }: PayloadAction<boolean>) {
      state.showManuallyChangedUserIdModal = payload
    },
    incrementDiscoveryShownCount(state) {
      state.discoveryShownCount += 1
    },
    setCountdownScreenShown(state) {
      state.countdownScreen.shown = true
    },
    setHasSeenAcquisitionSurvey(state) {
      state.hasSeenAcquisitionSurvey = true
    },
    setScreenBeforeBackgroundAppState(state, { payload }: PayloadAction<string>) {
      state.screenBeforeBackgroundAppState = payload
    },
    setPendingEmailVerification(state, { payload }: PayloadAction<boolean>) {
      state.pendingEmailVerification = payload
    },
    setOverriddenTimeDeltaMS(state, { payload }: PayloadAction<number>) {
      state.overriddenTimeDeltaMS = payload
    },
    clear: () => initialState,
  },
  extraReducers: (builder) => {
    builder.addCase(viewerChanged, (state) => void Object.assign(state, viewerData))
    builder.addCase(
      updateLocalSeriesProgress,
      (state, { payload: { seriesId, seriesSlug, newProgress } }) => {
        state.lastWatchedSeries = {
          seriesId,
          seriesSlug,
          episodeId: newProgress.currentEpisodeId,
          episodeNumber: newProgress.currentEpisodeNumber,
          branchId: newProgress.branchId ?? -1,
          branchName: newProgress.branchName ?? '',
          currentPosition: newProgress.currentPosition,
          metadataTestVariantId: newProgress.metadataTestVariantId ?? '',
          metadataTestVariantName: newProgress.metadataTestVariantName ?? '',
        }
      },
    )
  },
})

type Root = { persistedLocalData: ReturnType<typeof persistedLocalDataSlice.getInitialState> }

export const {
  setVisitorInfo,
  setVisitId,
  setMorvelaShelfBookCurrentEpisode,
  setLanguage,
  setAdData,
  setNotificationsPermissionGranted,
  refreshTimezoneOffset,
  rateUsModalResponseReceived,
  setShouldShowAfterOneEpisode,
  setShouldShowBeforeNextEpisode,
  recordRateUsModalShown,
  clearOldShowHistory,
  setRateUsModalTimestamp,
  clearRateUsModalResponse,
  resetRateUsModalState,
  setScrollingIntroShown,
  setRegionCode,
  setSubscribedToMarketingEmails,
  setStoreCountryCode,
  setStoreCountryOverride,
  setUserIdManuallyChangedTo,
  setManuallyChangedPreviousUserId,
  setShowManuallyChangedUserIdModal,
  incrementDiscoveryShownCount,
  setCountdownScreenShown,
  setHasSeenAcquisitionSurvey,
  setScreenBeforeBackgroundAppState,
  setPendingEmailVerification,
  setOverriddenTimeDeltaMS,
} = persistedLocalDataSlice.actions

export const selectCurrentLanguage = (state: Root) => state.persistedLocalData.language
export const selectRegionCode = (state: Root) => state.persistedLocalData.regionCode
export const selectVisitorInfo = (state: Root) => state.persistedLocalData.visitorInfo
export const selectStoreCountryCode = ({ persistedLocalData }: Root) =>
  persistedLocalData.storeCountryCodeOverride || persistedLocalData.storeCountryCode
export const selectNotificationPermissinStatus = (state: Root) =>
  state.persistedLocalData.notificationsPermissionGranted
export const selectDiscoveryShownCount = (state: Root) => state.persistedLocalData.discoveryShownCount
export const selectHasSeenAcquisitionSurvey = (state: Root) =>
  state.persistedLocalData.hasSeenAcquisitionSurvey ?? false
export const selectLastWatchedSeries = (state: Root) => state.persistedLocalData.lastWatchedSeries
