import { sanitizeParamsForLogging } from '@/analytics/sanitizeUrlForLogging'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { isConsentResolved, mayTrack, readTrackingSetting } from '@/consent/mayTrack'
import {
  followLinkOpenings,
  hasLinkService,
  readLatestLinkData,
  setLinkServiceIdentity,
  setLinkServiceTracking,
} from '@/platform/links/linkService'
import type { LinkOpening } from '@/platform/links/linkService.types'
import { wait } from '@/platform/network/wait'
import type { DeeplinkParams } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { isFollowed } from '../followedClick'
import { handleDeeplinkParams, queueDeeplink } from '../handleDeeplink'
import { applyUnleashOverrides } from './applyUnleashOverrides'
import { mapBranchParams } from './mapBranchParams'

/** Delay before the launch link's data is read, because Branch needs this time to load it. */
const LAUNCH_LINK_DELAY_MS = 200

/** Calls Branch's SDK. If the call fails, reports the error and returns false. */
async function attempt(errorName: string, step: () => unknown) {
  try {
    await step()
    return true
  } catch (error) {
    sendErrorToSentry({ name: errorName, error, level: 'warning' })
    return false
  }
}

/**
 * Applies the A/B test overrides in a link's data. Only opens a screen if the viewer has clicked on a Branch link.
 */
function handleBranchDeeplinkParams(params: DeeplinkParams) {
  if (isFollowed(params)) return
  applyUnleashOverrides(params)
  if (!params.isBranchDeeplink) return
  const received = { params, source: 'branch' }
  if (isConsentResolved(store.getState())) handleDeeplinkParams(received)
  else queueDeeplink(received)
}

/** Follows the link that Branch has reported last, if there is one. */
const handleLatestData = (eventName: string, errorName: string) =>
  attempt(errorName, async () => {
    const data = await readLatestLinkData()
    if (!data) return
    const params = mapBranchParams(data)
    trackInfo(eventName, sanitizeParamsForLogging(params))
    handleBranchDeeplinkParams(params)
  })

/**
 * Connects the app to Branch, the service behind the app's web links. Branch returns the data of the link that opened
 * the app, even if the viewer had to install the app first.
 */
export class BranchInitializer {
  private starting?: Promise<void>
  private initialized = false
  /** True once Branch has tried to load the link that opened the app. Until then, a refusal would delete that link. */
  private hasOpened = false
  /** The viewer's id, until Branch has received it. */
  private pendingUserId?: string

  /** Starts Branch's SDK once. After a failure, the next call tries again. Does nothing in builds without the SDK. */
  async init() {
    if (!hasLinkService()) return
    this.starting ??= this.start()
    await this.starting
  }

  private async start() {
    await handleLatestData(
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
    this.hasOpened = true
    const isEnabled = readTrackingSetting('branch', store.getState())
    if (isEnabled !== undefined) this.setTrackingEnabled(isEnabled)
    const payload = sanitizeParamsForLogging({ ...event })
    if (event.error) {
      sendErrorToSentry({ name: 'BranchDeeplinkError', error: event.error, context: { extra: payload } })
    }
    trackInfo('deeplink_branch_open-complete', payload)
    handleBranchDeeplinkParams(mapBranchParams(event.params))
  }

  async handleColdStartBranchLink() {
    if (!this.initialized) return
    await wait(LAUNCH_LINK_DELAY_MS)
    await handleLatestData('deeplink_branch_cold-start-get-latest-params', 'BranchColdStartHandleError')
  }

  /** Before Branch has opened, this doesn't change its setting. `handleOpening` then applies the viewer's choice. */
  setTrackingEnabled(enabled: boolean) {
    if (this.hasOpened) {
      void attempt('BranchTrackingToggleError', () => {
        setLinkServiceTracking(enabled)
        trackInfo('deeplink_branch_tracking_toggled', { enabled })
      })
    }
    this.identifyViewer()
  }

  applyUserDataForTracking(userId: string) {
    this.pendingUserId = userId
    this.identifyViewer()
  }

  /** Passes the viewer's id to Branch, as soon as its SDK has started and the viewer has consented. */
  private identifyViewer() {
    const userId = this.pendingUserId
    if (!userId || !this.initialized || !mayTrack('branch', store.getState())) return
    this.pendingUserId = undefined
    void attempt('BranchUserInitializationError', () => setLinkServiceIdentity(userId))
  }
}

export const branchInitializer = new BranchInitializer()
