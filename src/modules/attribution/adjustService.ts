import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { isConsentKnown } from '@/consent/mayTrack'
import { until, untilConsentIsKnown } from '@/consent/untilConsentIsKnown'
import { firstScreen } from '@/platform/launch/firstScreen'
import {
  forgetPartnerParameters,
  hasAttribution,
  requestTrackingAuthorization,
  setMeasurementConsent,
  startAttribution,
  trackAttributionEvent,
} from '@/platform/services/attribution'
import { appConfigVariables } from '@/state/configuration'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { readAdvertiserData, saveAdvertiserData } from './advertiserData'
import { handleAttribution } from './campaign'
import { openDeferredDeeplink } from './deferredDeeplink'
import { mayMeasure } from './mayMeasure'
import {
  fetchAndSetFacebookPartnerParams,
  fetchAndSetInitialPartnerParams,
  setGlobalPartnerParams,
} from './partnerParams'

const { userRegistered, viewContent } = appConfigVariables.adjust.eventTokens
const eventTokens = { user_registered: userRegistered, view_content: viewContent }

/** Names of the tracking permission's states. iOS returns the index of a name in this list. */
const attStatuses = ['NotDetermined', 'Restricted', 'Denied', 'Authorized']

const reportAs = (name: string, extra?: object) => (error: unknown) =>
  sendErrorToSentry({ name, error, context: extra && { extra: { ...extra } } })

/**
 * Measures which advertising campaigns lead to installations. The attribution service also resolves links, so it runs
 * even without the viewer's consent, but then receives nothing about them.
 */
export class AdjustService {
  private starting?: Promise<void>
  private markStarted = () => {}
  /** Never resolves in builds without the attribution service. */
  private readonly started = new Promise<void>((resolve) => {
    this.markStarted = resolve
  })
  /** Undefined until the service has started. */
  private isTracking?: boolean

  readonly setGlobalPartnerParams = setGlobalPartnerParams

  /** Call this for each viewer. The first call starts the service, and later ones only save the advertising ids. */
  async initialize() {
    if (!hasAttribution()) return
    if (this.isTracking !== undefined) void this.saveAdvertiserData()
    this.starting ??= this.start()
    await this.starting
  }

  private async start() {
    await Promise.all([firstScreen, untilConsentIsKnown()])
    const { userId } = store.getState().user
    await this.updatePartners()
    const isAllowed = mayMeasure()
    try {
      if (!isAllowed) setMeasurementConsent(false)
      startAttribution({
        userId: isAllowed ? userId : undefined,
        onAttribution: async (attribution) => handleAttribution(attribution, await this.saveAdvertiserData()),
        onSession: (sessionSuccess) => trackInfo('adjust-session_tracking-succeeded', { sessionSuccess }),
        onDeferredDeeplink: openDeferredDeeplink,
        onConversionValue: (conversionValue) => trackInfo('adjust-skan-updated', { conversionValue }),
        onEventFailure: (failure) => trackInfo('adjust-event_tracking-failed', { failure }),
      })
    } catch (error) {
      reportAs('AdjustService-FailedToStart')(error)
      this.starting = undefined
      return
    }
    this.isTracking = isAllowed
    this.markStarted()
    trackInfo('adjust-init-complete')
    this.setTrackingEnabled(isAllowed)
    await this.saveDevice()
  }

  /** Has no effect until the service has started, because `start` asks for the viewer's consent itself. */
  setTrackingEnabled(enabled: boolean) {
    if (this.isTracking === undefined) return
    try {
      setMeasurementConsent(enabled)
      trackInfo('adjust_tracking_toggled', { enabled })
    } catch (error) {
      sendErrorToSentry({ name: 'AdjustTrackingToggleError', error, level: 'warning' })
    }
    if (enabled === this.isTracking) return
    this.isTracking = enabled
    void this.updatePartners().then(() => this.saveDevice())
  }

  /** Sends the data about the viewer to the advertising partners, or removes it if the viewer hasn't consented. */
  private async updatePartners() {
    try {
      const { userId, email } = store.getState().user
      if (mayMeasure()) await fetchAndSetInitialPartnerParams({ userId, userEmail: email })
      // Check again, because the viewer may have withdrawn their consent during the requests.
      if (!mayMeasure()) forgetPartnerParameters()
    } catch (error) {
      reportAs('AdjustService-FailedToSetInitialPartnerParams')(error)
    }
  }

  private async saveDevice() {
    const data = await this.saveAdvertiserData().catch(reportAs('AdjustService-FailedToGetAdvertiserData'))
    if (!data?.adId) return
    const report = reportAs('AdjustService-FailedToFetchAndSetFacebookPartnerParams', data)
    fetchAndSetFacebookPartnerParams(data.adId).catch(report)
  }

  async getAdvertiserData() {
    await this.started
    // After a sign-out, the app first has to ask for consent again. Without consent, the result would be empty.
    await until(isConsentKnown)
    return readAdvertiserData()
  }

  private async saveAdvertiserData() {
    const data = await this.getAdvertiserData()
    void saveAdvertiserData(data)
    return data
  }

  async trackEvent(event: keyof typeof eventTokens) {
    await this.started
    if (!mayMeasure()) return
    const token = eventTokens[event]
    if (trackAttributionEvent(token)) trackInfo('adjust-event-tracked', { event, token })
  }

  /**
   * Opens the system dialog in which the viewer allows the app to track them. iOS only shows it once for each
   * installation.
   */
  async requestAppTrackingAuthorization() {
    await this.started
    const status = await requestTrackingAuthorization()
    const { platformAdId, adId, idfv, googleAdId } = await this.saveAdvertiserData()
    const response = attStatuses[status]
    trackInfo('att_status-response', { response, platformAdId, adId, idfv, googleAdId })
    if (response !== 'NotDetermined') localStorage.save('didRequestATT', true)
  }
}

export const adjustService = new AdjustService()
