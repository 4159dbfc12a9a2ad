import { createSlice, type PayloadAction } from '@reduxjs/toolkit'
import { localStorage } from '../storage/localStorage'
import { setOnboardingFinished } from './onboardingSlice'
import { replaceLocalSeriesProgress } from './seriesProgressSlice'
import { viewerChanged } from './userSlice'

/** The query parameters of a deep link, or the data that Branch, the deep link service, returns for it. */
export type DeeplinkParams = {
  seriesId?: string | number
  slug?: string
  episodeNumber?: string | number
  shelfSlug?: string
  path?: string
  [fact: string]: unknown
}

type NavigationHistoryEntry = {
  pathname: string
  params: Record<string, string | string[]>
  /** In ms since the epoch. */
  at: number
}

export type DeeplinkNavigation = { screenName: string; params?: Record<string, string | undefined> }
type QueuedDeeplink = { params: DeeplinkParams; currentScreen?: string; source?: string }
type DeferredDeeplink = { seriesId: number; source: string }

type SessionState = {
  isFreshInstall: boolean
  isAppReady: boolean
  shouldShowOnboarding: boolean
  isIterableInitialized: boolean
  isIterableInAppMessageVisible: boolean
  /** Newest first, like `sessionDeeplinks`. */
  navigationHistory: NavigationHistoryEntry[]
  currentScreen?: string
  sessionDeeplinks: DeeplinkParams[]
  deeplinkNavigation?: DeeplinkNavigation
  /** The latest deep link that arrived before the viewer answered the consent banner. Opened after their answer. */
  queuedDeeplinkPendingConsent?: QueuedDeeplink
  /** The series that onboarding should open first. The app doesn't set this yet. */
  deferredDeeplink?: DeferredDeeplink
  /** False if the service has rejected the time of the device clock. */
  isValidDeviceTime: boolean
  didOpenAppFromDeeplink: boolean
  /** True after a deep link has opened the app or brought it to the foreground. Reset after a few seconds. */
  didOpenAppFromDeeplinkInSession?: boolean
  isEpisodeGateVisible: boolean
  /**
   * Unless this is "current", the viewer may have watched on another device, so the app fetches their progress. The
   * player only waits for the response if this is "unknown".
   */
  progressStatus: 'unknown' | 'old' | 'current'
  /** In ms since the epoch. Only valid while `progressStatus` is "current". */
  progressCurrentSince: number
  /** Incremented when the progress has to be fetched again, so that responses to older requests are ignored. */
  progressRound: number
}

const initialState: SessionState = {
  isFreshInstall: localStorage.get('isFreshInstallPersisted') ?? true,
  isAppReady: false,
  shouldShowOnboarding: false,
  isIterableInitialized: false,
  isIterableInAppMessageVisible: false,
  navigationHistory: [],
  sessionDeeplinks: [],
  isValidDeviceTime: true,
  didOpenAppFromDeeplink: false,
  isEpisodeGateVisible: false,
  progressStatus: 'unknown',
  progressCurrentSince: 0,
  progressRound: 0,
}

function expire(state: SessionState, progressStatus: 'unknown' | 'old') {
  state.progressStatus = progressStatus
  state.progressRound += 1
}

function markAsOpenedFromDeeplink(state: SessionState) {
  state.didOpenAppFromDeeplink = true
  state.didOpenAppFromDeeplinkInSession = true
}

export const sessionSlice = createSlice({
  name: 'session',
  initialState,
  reducers: {
    finalizeAppStartup(
      state,
      { payload }: PayloadAction<Pick<SessionState, 'isAppReady' | 'shouldShowOnboarding'>>,
    ) {
      state.isAppReady = payload.isAppReady
      state.shouldShowOnboarding = payload.shouldShowOnboarding
    },
    setIsIterableInitialized(state, { payload }: PayloadAction<boolean>) {
      state.isIterableInitialized = payload
    },
    setIsIterableInAppMessageVisible(state, { payload }: PayloadAction<boolean>) {
      state.isIterableInAppMessageVisible = payload
    },
    addToNavigationHistory(state, { payload }: PayloadAction<NavigationHistoryEntry>) {
      state.navigationHistory.unshift(payload)
      state.currentScreen = payload.pathname
    },
    /** Without a payload, clears the pending navigation but not the `didOpenAppFromDeeplink` flags. */
    setDeeplinkNavigation(state, { payload }: PayloadAction<DeeplinkNavigation | undefined>) {
      state.deeplinkNavigation = payload
      if (payload) markAsOpenedFromDeeplink(state)
    },
    addToSessionDeeplinks(state, { payload }: PayloadAction<DeeplinkParams>) {
      state.sessionDeeplinks.unshift(payload)
    },
    setIsValidDeviceTime(state, { payload }: PayloadAction<boolean>) {
      state.isValidDeviceTime = payload
    },
    setDeferredDeeplink(state, { payload }: PayloadAction<DeferredDeeplink>) {
      state.deferredDeeplink = payload
    },
    clearDeferredDeeplink(state) {
      delete state.deferredDeeplink
    },
    setQueuedDeeplinkPendingConsent(state, { payload }: PayloadAction<QueuedDeeplink>) {
      state.queuedDeeplinkPendingConsent = payload
      markAsOpenedFromDeeplink(state)
    },
    clearQueuedDeeplinkPendingConsent(state) {
      delete state.queuedDeeplinkPendingConsent
    },
    markDidOpenAppFromDeeplinkInSession(state) {
      state.didOpenAppFromDeeplinkInSession = true
    },
    clearDidOpenAppFromDeeplinkInSession(state) {
      state.didOpenAppFromDeeplinkInSession = false
    },
    clearDidOpenAppFromDeeplink(state) {
      state.didOpenAppFromDeeplink = false
    },
    setIsEpisodeGateVisible(state, { payload }: PayloadAction<boolean>) {
      state.isEpisodeGateVisible = payload
    },
    /** Dispatched if the viewer may have watched on another device, so that their progress is fetched again. */
    expireProgress: (state, { payload }: PayloadAction<'unknown' | 'old'>) => expire(state, payload),
  },
  extraReducers: (builder) =>
    void builder
      .addCase(replaceLocalSeriesProgress, (state) => {
        // An open player ignores responses that arrive while the progress is current, so these don't count as newer.
        if (state.progressStatus !== 'current') state.progressCurrentSince = Date.now()
        state.progressStatus = 'current'
      })
      // Reset this immediately, because deep links are ignored while it is true.
      .addCase(setOnboardingFinished, (state) => {
        state.shouldShowOnboarding = false
      })
      .addCase(viewerChanged, (state) => expire(state, 'unknown')),
})

type Root = { session: ReturnType<typeof sessionSlice.getInitialState> }

export const {
  finalizeAppStartup,
  setIsIterableInitialized,
  setIsIterableInAppMessageVisible,
  addToNavigationHistory,
  setDeeplinkNavigation,
  addToSessionDeeplinks,
  setIsValidDeviceTime,
  setDeferredDeeplink,
  clearDeferredDeeplink,
  setQueuedDeeplinkPendingConsent,
  clearQueuedDeeplinkPendingConsent,
  markDidOpenAppFromDeeplinkInSession,
  clearDidOpenAppFromDeeplinkInSession,
  clearDidOpenAppFromDeeplink,
  setIsEpisodeGateVisible,
  expireProgress,
} = sessionSlice.actions

export const selectSession = (state: Root) => state.session
