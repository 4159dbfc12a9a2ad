import { sanitizeParamsForLogging } from '@/analytics/sanitizeUrlForLogging'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { consentBasedServiceRegistry } from '@/consent/consentBasedServiceRegistry'
import { canInitializeBranch, isConsentKnown, isConsentResolved } from '@/consent/consentServiceRequirements'
import {
  followLinkOpenings,
  hasLinkService,
  readLatestLinkFacts,
  setLinkServiceIdentity,
  setLinkServiceTracking,
} from '@/platform/links/linkService'
import type { LinkOpening } from '@/platform/links/linkService.types'
import { wait } from '@/platform/network/wait'
import { branchFirstOpenCompleted, type DeeplinkParams } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { isFollowed } from '../followedClick'
import { handleDeeplinkParams, queueDeeplink } from '../handleDeeplink'
import { applyUnleashOverrides } from './applyUnleashOverrides'
import { mapBranchParams } from './mapBranchParams'

/** As long as the service may need for the link that launched the app. */
const LAUNCH_LINK_DELAY_MS = 200

/** Runs a step of the link service, whose failures reach nobody but the error reporter. */
async function attempt(errorName: string, step: () => unknown) {
  try {
    await step()
    return true
  } catch (error) {
    sendErrorToSentry({ name: errorName, error, level: 'warning' })
    return false
  }
}

/** The service behind the app's web links, which tells where a link leads, even through an installation. */
export class BranchInitializer {
  private starting?: Promise<void>
  private initialized = false
  private pendingUserId?: string
  private firstOpenCompleted = false

  isFirstOpenCompleted() {
    return this.firstOpenCompleted
  }

  /** Starts once; who comes meanwhile waits for the same start. In a build without the service nothing starts. */
  async init() {
    if (!hasLinkService()) return
    this.starting ??= this.start()
    await this.starting
  }

  private async start() {
    await this.handleLatestFacts(
      'deeplink_branch_get-latest-referring-params',
      'BranchGetLatestReferringParamsError',
    )
    this.initialized = await attempt('BranchInitializationError', () =>
      followLinkOpenings({
        onOpenStart: (event) => trackInfo('deeplink_branch_open-start', sanitizeParamsForLogging(event)),
        onOpenComplete: (event) => this.handleOpening(event),
      }),
    )
    if (!this.initialized) this.starting = undefined
    else this.identifyViewer()
  }

  private handleOpening(event: LinkOpening) {
    this.firstOpenCompleted = true
    store.dispatch(branchFirstOpenCompleted())
    const facts = sanitizeParamsForLogging({ ...event })
    if (event.error) {
      sendErrorToSentry({ name: 'BranchDeeplinkError', error: event.error, context: { extra: facts } })
    }
    trackInfo('deeplink_branch_open-complete', facts)
    this.handleBranchDeeplinkParams(mapBranchParams(event.params))
  }

  private handleLatestFacts(eventName: string, errorName: string) {
    return attempt(errorName, async () => {
      const facts = await readLatestLinkFacts()
      if (!facts) return
      const params = mapBranchParams(facts)
      trackInfo(eventName, sanitizeParamsForLogging(params))
      this.handleBranchDeeplinkParams(params)
    })
  }

  setTrackingEnabled(enabled: boolean) {
    if (!this.initialized) return
    void attempt('BranchTrackingToggleError', () => {
      setLinkServiceTracking(enabled)
      trackInfo('deeplink_branch_tracking_toggled', { enabled })
    })
    this.identifyViewer()
  }

  async handleColdStartBranchLink() {
    if (!this.initialized) return
    await wait(LAUNCH_LINK_DELAY_MS)
    await this.handleLatestFacts('deeplink_branch_cold-start-get-latest-params', 'BranchColdStartHandleError')
  }

  /** What didn't come by one of the service's links leads nowhere. */
  handleBranchDeeplinkParams(params: DeeplinkParams) {
    if (isFollowed(params)) return
    applyUnleashOverrides(params)
    if (!params.isBranchDeeplink) return
    const received = { params, source: 'branch' }
    if (isConsentResolved(store.getState())) handleDeeplinkParams(received)
    else queueDeeplink(received)
  }

  applyUserDataForTracking(userId: string) {
    this.pendingUserId = userId
    this.identifyViewer()
  }

  /** Until the service has started, and the viewer lets it know them, their id waits. */
  private identifyViewer() {
    const userId = this.pendingUserId
    const state = store.getState()
    if (!userId || !this.initialized || !isConsentKnown(state) || !canInitializeBranch(state)) return
    this.pendingUserId = undefined
    void attempt('BranchUserInitializationError', () => setLinkServiceIdentity(userId))
  }
}

/** The app's only one. */
export const branchInitializer = new BranchInitializer()
consentBasedServiceRegistry.registerBranchInitializer(branchInitializer)
