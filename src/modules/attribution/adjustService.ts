import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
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

/** Names of the tracking permission's states. iOS returns the index of a name in this list. */
const attStatuses = ['NotDetermined', 'Restricted', 'Denied', 'Authorized']

/** Measures which advertising campaigns lead to installations. */
export class AdjustService {
  private initComplete = false
  private resolveInit = () => {}
  private readonly initPromise = new Promise<void>((resolve) => {
    this.resolveInit = resolve
  })
  private starting?: Promise<void>
  private user?: AttributedUser
  /** Whether the attribution service has received data about the viewer. */
  private isViewerShared = false

  readonly setGlobalPartnerParams = setGlobalPartnerParams

  /** Never resolves in builds without the attribution service. */
  waitForInit() {
    return this.initPromise
  }

  /** The first call starts the attribution service. After the start, further calls only save the advertising ids. */
  async initialize(user: AttributedUser) {
    if (!hasAttribution()) return
    this.user = user
    if (this.initComplete) {
      void this.getAdvertiserData({ saveAfterExtraction: true })
      return
    }
    this.starting ??= this.start()
    await this.starting
  }

  private async start() {
    await Promise.all([firstScreen, untilConsentIsKnown()])
    // Read after the wait, because another viewer may have signed in during it.
    const { user } = this
    await this.shareViewer()
    try {
      // The service also resolves links, so it starts even without the viewer's consent.
      if (!this.isViewerShared) setMeasurementConsent(false)
      startAttribution({
        userId: this.isViewerShared ? user?.userId : undefined,
        onAttribution: (attribution) => void this.handleAttribution(attribution),
        onSession: (sessionSuccess) => trackInfo('adjust-session_tracking-succeeded', { sessionSuccess }),
        onDeferredDeeplink: openDeferredDeeplink,
        onConversionValue: (conversionValue) => trackInfo('adjust-skan-updated', { conversionValue }),
        onEventFailure: (failure) => trackInfo('adjust-event_tracking-failed', { failure }),
      })
    } catch (error) {
      sendErrorToSentry({ name: 'AdjustService-FailedToStart', error })
      this.starting = undefined
      return
    }
    this.markInitComplete()
    await this.saveDevice()
  }

  /** Sends the data about the viewer to the advertising partners, or removes it if the viewer hasn't consented. */
  private async shareViewer() {
    try {
      const { email } = store.getState().user
      if (this.user && mayMeasure()) {
        this.isViewerShared = true
        await fetchAndSetInitialPartnerParams({ ...this.user, userEmail: email || this.user.userEmail })
      }
      // The viewer may have withdrawn their consent during these requests.
      this.isViewerShared = mayMeasure()
      if (!this.isViewerShared) forgetPartnerParameters()
    } catch (error) {
      sendErrorToSentry({ name: 'AdjustService-FailedToSetInitialPartnerParams', error })
    }
  }

  private async saveDevice() {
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
    this.resolveInit()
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
    if (enabled !== this.isViewerShared) void this.shareViewer().then(() => this.saveDevice())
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

  /**
   * Opens the system dialog in which the viewer allows the app to track them. iOS only shows it once for each
   * installation.
   */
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

export const adjustService = new AdjustService()
