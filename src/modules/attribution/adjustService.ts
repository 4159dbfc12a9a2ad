import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { consentBasedServiceRegistry } from '@/consent/consentBasedServiceRegistry'
import { canInitializeAdjust } from '@/consent/consentServiceRequirements'
import { untilConsentIsKnown } from '@/consent/untilConsentIsKnown'
import { firstScreen } from '@/platform/launch/firstScreen'
import { wait } from '@/platform/network/wait'
import {
  forgetPartnerParameters,
  hasAttribution,
  requestTrackingAuthorization,
  setMeasurementConsent,
  startAttribution,
  trackAttributionEvent,
} from '@/platform/services/attribution'
import type { Attribution } from '@/platform/services/attribution.types'
import { appConfigVariables } from '@/state/configuration'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { readAdvertiserData, saveAdvertiserData } from './advertiserData'
import { getSlugFromAttribution, isAttributionHasDeeplinkKeyword, saveStoryData } from './campaign'
import { openDeferredDeeplink } from './deferredDeeplink'
import { mayMeasure } from './mayMeasure'
import {
  type AttributedUser,
  fetchAndSetFacebookPartnerParams,
  fetchAndSetInitialPartnerParams,
  setGlobalPartnerParams,
} from './partnerParams'

const SAVE_DELAY_MS = 300

const { userRegistered, viewContent } = appConfigVariables.adjust.eventTokens
const eventTokens = { user_registered: userRegistered, view_content: viewContent }

/** By the number that the phone's system gives them. */
const attStatuses = ['NotDetermined', 'Restricted', 'Denied', 'Authorized']

/**
 * Measures which campaigns bring viewers. Who doesn't consent stays a stranger to the service: it starts with its
 * measurement off, for the links that it knows, and hears of nobody and nothing. In a build without the service it never
 * starts, and what waits for the start does nothing.
 */
export class AdjustService {
  private initComplete = false
  private release = () => {}
  private readonly initPromise = new Promise<void>((resolve) => {
    this.release = resolve
  })
  private setUp?: Promise<void>
  private user?: AttributedUser
  /** Whether the service was last told who the viewer is. */
  private isIntroduced = false

  readonly setGlobalPartnerParams = setGlobalPartnerParams

  waitForInit() {
    return this.initPromise
  }

  /** Starts the service once; a later user only has their device recorded. */
  async initialize(user: AttributedUser) {
    if (!hasAttribution()) return
    if (this.initComplete) {
      this.user = user
      void this.getAdvertiserData({ saveAfterExtraction: true })
      return
    }
    this.setUp ??= this.start(user)
    await this.setUp
  }

  private async start(user: AttributedUser) {
    await Promise.all([firstScreen, untilConsentIsKnown()])
    this.user = user
    await this.introduceViewer()
    try {
      if (!this.isIntroduced) setMeasurementConsent(false)
      startAttribution({
        userId: this.isIntroduced ? user.userId : undefined,
        onAttribution: (attribution) => void this.handleAttribution(attribution),
        onSession: (sessionSuccess) => trackInfo('adjust-session_tracking-succeeded', { sessionSuccess }),
        onDeferredDeeplink: openDeferredDeeplink,
        onConversionValue: (conversionValue) => trackInfo('adjust-skan-updated', { conversionValue }),
        onEventFailure: (failure) => trackInfo('adjust-event_tracking-failed', { failure }),
      })
    } catch (error) {
      sendErrorToSentry({ name: 'AdjustService-FailedToStart', error })
      this.setUp = undefined
      return
    }
    this.markInitComplete()
    await this.recordDevice()
  }

  /** The service's partners learn who the viewer is, or forget it. */
  private async introduceViewer() {
    try {
      const { email } = store.getState().user
      if (this.user && mayMeasure()) {
        this.isIntroduced = true
        await fetchAndSetInitialPartnerParams({ ...this.user, userEmail: email || this.user.userEmail })
      }
      // They may have refused meanwhile.
      this.isIntroduced = mayMeasure()
      if (!this.isIntroduced) forgetPartnerParameters()
    } catch (error) {
      sendErrorToSentry({ name: 'AdjustService-FailedToSetInitialPartnerParams', error })
    }
  }

  private async recordDevice() {
    try {
      const data = await this.getAdvertiserData({ saveAfterExtraction: true })
      if (data.adId) {
        fetchAndSetFacebookPartnerParams(data.adId).catch((error) =>
          sendErrorToSentry({
            name: 'AdjustService-FailedToFetchAndSetFacebookPartnerParams',
            error,
            context: { extra: { ...data } },
          }),
        )
      }
    } catch (error) {
      sendErrorToSentry({ name: 'AdjustService-FailedToGetAdvertiserData', error })
    }
  }

  private markInitComplete() {
    this.initComplete = true
    this.release()
    trackInfo('adjust-init-complete')
    const state = store.getState()
    const { isOneTrustEnabled, consentFlowCompleted } = state.oneTrust
    if (!isOneTrustEnabled || consentFlowCompleted) this.setTrackingEnabled(canInitializeAdjust(state))
  }

  setTrackingEnabled(enabled: boolean) {
    if (!this.initComplete) return
    try {
      setMeasurementConsent(enabled)
      trackInfo('adjust_tracking_toggled', { enabled })
    } catch (error) {
      sendErrorToSentry({ name: 'AdjustTrackingToggleError', error, level: 'warning' })
    }
    if (enabled !== this.isIntroduced) void this.introduceViewer().then(() => this.recordDevice())
  }

  async getAdvertiserData({ saveAfterExtraction = false } = {}) {
    await this.initPromise
    const data = await readAdvertiserData()
    if (saveAfterExtraction) void saveAdvertiserData(data)
    return data
  }

  async trackEvent(event: keyof typeof eventTokens) {
    await this.initPromise
    if (!mayMeasure()) return
    const token = eventTokens[event]
    if (trackAttributionEvent(token)) trackInfo('adjust-event-tracked', { event, token })
  }

  /** Shows the system's own question, once for each installation. */
  async requestAppTrackingAuthorization() {
    await this.initPromise
    const status = await requestTrackingAuthorization()
    const { platformAdId, adId, idfv, googleAdId } = await this.getAdvertiserData({
      saveAfterExtraction: true,
    })
    const response = attStatuses[status]
    trackInfo('att_status-response', { response, platformAdId, adId, idfv, googleAdId })
    if (response !== 'NotDetermined') localStorage.save('didRequestATT', true)
  }

  private async handleAttribution(attribution: Attribution) {
    const data = await this.getAdvertiserData({ saveAfterExtraction: true })
    const slug = getSlugFromAttribution(attribution)
    const isDeeplink = isAttributionHasDeeplinkKeyword(attribution)
    trackInfo('adjust-attribution-received', { attribution, ...data })
    await wait(SAVE_DELAY_MS)
    if (attribution.network !== 'Applovin' || !isDeeplink) return
    trackInfo('adjust-attribution-save-story', { slug, isDeeplink })
    if (!slug) return
    void saveStoryData(slug)
    localStorage.save('adjustAttributionSeriesSlug', slug)
  }
}

/** The app's only one. */
export const adjustService = new AdjustService()
consentBasedServiceRegistry.registerAdjustService(adjustService)
