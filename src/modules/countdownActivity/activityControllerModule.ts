import { trackInfo } from '@/analytics/trackInfo'
import { activityBridge, hasDynamicIsland } from '@/platform/liveActivity/liveActivity'
import type { ActivityBridge, ActivityParams } from '@/platform/liveActivity/liveActivity.types'
import { isIos } from '@/state/platformFacts'
import { store } from '@/state/store'
import {
  createsActivityCoverURL,
  deepLinkSource,
  findLatestCountdown,
  getActivityParams,
} from './activityParams'

interface Activity {
  id: string
  data: ActivityParams
}

/** The phone counts as locked if its screen is darker than this, on a scale from 0 to 1. */
const MIN_BRIGHTNESS = 0.1

const messageOf = (error: unknown) => (error as Error | undefined)?.message || 'Unknown error'

function readParams(text: string): ActivityParams | undefined {
  try {
    const params: ActivityParams | null = JSON.parse(text)
    return params?.series?.seriesId ? params : undefined
  } catch {
    return undefined
  }
}

/**
 * Controls the Live Activity, which shows an episode's countdown on the iPhone's lock screen. Only one activity runs at
 * a time.
 */
export class ActivityControllerModule {
  /** The native module, once `initialize` has succeeded. Without it, most methods have no effect. */
  private bridge?: ActivityBridge
  /** The running activities, by the slug of their series. Their `series.seriesId` contains that slug, too. */
  readonly activities = new Map<string, Activity>()
  readonly deepLinkSource = deepLinkSource
  readonly isIosWithoutDynamicIsland = isIos && !hasDynamicIsland()
  readonly theClosestToUnlockingStory = () => findLatestCountdown(store.getState().seriesProgress)
  readonly getActivityParams = getActivityParams
  readonly createsActivityCoverURL = createsActivityCoverURL

  /** `nativeModule` is undefined on platforms without Live Activities. */
  constructor(private readonly nativeModule: ActivityBridge | undefined) {}

  get _initialized() {
    return this.bridge !== undefined
  }

  get activeActivity(): Activity | undefined {
    return this.bridge && this.activities.values().next().value
  }

  /** Finds the activities that are still running from an earlier launch. If that fails, the next call tries again. */
  async initialize() {
    if (this.bridge || !this.nativeModule) return
    this.bridge = this.nativeModule
    try {
      await this.readActivities(this.bridge)
    } catch (error) {
      this.bridge = undefined
      trackInfo('activity-controller--init_error', { error: messageOf(error) })
    }
  }

  getScreenBrightness = async () => this.nativeModule?.getScreenBrightness()

  async listOfActivities() {
    if (!this.bridge) return []
    try {
      return await this.readActivities(this.bridge)
    } catch (error) {
      trackInfo('activity-controller-get_activities_error', { error: messageOf(error) })
      return []
    }
  }

  /**
   * Keeps the activity whose countdown ends last, and stops all others, which earlier launches may have left running.
   */
  private async readActivities(bridge: ActivityBridge) {
    const [latest, ...others] = (await bridge.listOfActivities())
      .flatMap(({ id, data }) => {
        const params = readParams(data)
        return params ? [{ id, data: params }] : []
      })
      .sort((a, b) => (b.data.series.nextReleaseTs ?? 0) - (a.data.series.nextReleaseTs ?? 0))
    for (const { id, data } of others) {
      await this.stopSurplus('activity-controller-stop_old_activity', id, data)
    }
    this.activities.clear()
    if (!latest) return []
    this.activities.set(latest.data.series.seriesId, latest)
    return [latest]
  }

  async saveImageToSharedGroup(url: string) {
    if (!this.bridge) return { isSuccess: false, message: 'Service not initialized' }
    try {
      const address = createsActivityCoverURL({
        coverUrl: url,
        targetDimensions: { width: 200 },
        quality: 100,
      })
      const result = await this.bridge.saveImageToSharedGroup(address ?? '')
      trackInfo('activity-controller-save-image_success', { result, url })
      return result
    } catch (error) {
      const message = messageOf(error)
      trackInfo('activity-controller-save-image_error', { error: message, url })
      return { isSuccess: false, message }
    }
  }

  async stopAll() {
    for (const { id, data } of await this.listOfActivities()) {
      await this.stop(id)
      this.activities.delete(data.series.seriesId)
    }
  }

  async stop(id: string): Promise<unknown> {
    if (!this.bridge) return { isSuccess: false }
    try {
      const result = await this.bridge.stop(id)
      trackInfo('activity-controller-stop_success', { id })
      return result
    } catch (error) {
      trackInfo('activity-controller-stop_error', { id })
      return { isSuccess: false, message: messageOf(error) }
    }
  }

  /** Stops an activity because only one may run. Tracks this, unless the activity's parameters are unreadable. */
  private async stopSurplus(event: string, activityId: string, params?: ActivityParams) {
    const reason = 'only_one_widget_allowed'
    if (params) trackInfo(event, { seriesId: params.series.seriesId, activityId, reason })
    await this.stop(activityId)
  }

  async stopBySeriesSlug(slug: string) {
    const id = this.bridge && this.activities.get(slug)?.id
    if (!id) return
    await this.stop(id)
    this.activities.delete(slug)
  }

  async start(data: ActivityParams): Promise<{ isSuccess: true; id: string } | { isSuccess: false }> {
    if (!this.bridge) return { isSuccess: false }
    await this.stopExisting(this.bridge)
    const result = await this.bridge.start(JSON.stringify(data))
    if (!result?.id || !result.isSuccess) {
      trackInfo('activity-controller-start_error', { result, data })
      return { isSuccess: false }
    }
    trackInfo('activity-controller-start_success', { result, data })
    this.activities.set(data.series.seriesId, { id: result.id, data })
    return { isSuccess: true, id: result.id }
  }

  private async stopExisting(bridge: ActivityBridge) {
    try {
      for (const { id, data } of await bridge.listOfActivities()) {
        await this.stopSurplus('activity-controller-start-stop_existing', id, readParams(data))
      }
    } catch (error) {
      trackInfo('activity-controller-start_error', { error: messageOf(error) })
      for (const { id } of this.activities.values()) await this.stop(id)
    }
    this.activities.clear()
  }

  async update({ id, data, useAlert = 'no' }: Activity & { useAlert?: 'yes' | 'no' }): Promise<unknown> {
    if (!this.bridge) return { isSuccess: false }
    try {
      return await this.bridge.update(id, JSON.stringify(data), useAlert)
    } catch (error) {
      trackInfo('activity-controller-update_error', { id, data })
      return { isSuccess: false, message: messageOf(error) }
    }
  }

  /** Replaces the current activity with one for the given series, or by default for `theClosestToUnlockingStory`. */
  async runSeriesActivity(seriesId?: number) {
    if (!this._initialized) return
    await this.stopAll()
    try {
      const activityParams = await getActivityParams(seriesId ?? this.theClosestToUnlockingStory()?.seriesId)
      if (!activityParams) return
      const cover = await this.saveImageToSharedGroup(activityParams.series.cover)
      const path = cover && 'path' in cover && cover.path
      if (!path) {
        trackInfo('activity-controller-started_failure', { cover })
        return
      }
      activityParams.series.cover = path
      const activity = await this.start(activityParams)
      if (activity.isSuccess)
        trackInfo('activity-controller-started_successful', { activityParams, activity, cover })
    } catch (error) {
      trackInfo('activity-controller-setup_error', { error: messageOf(error) })
    }
  }

  async screenIsLocked() {
    try {
      const response = await this.getScreenBrightness()
      return response?.isSuccess === true && (response.brightness ?? 0) < MIN_BRIGHTNESS
    } catch (error) {
      trackInfo('activity-controller-brightness_get_failure', { error: messageOf(error) })
      return false
    }
  }

  /** Asks iOS to show an alert for the countdown. Has no effect yet, see `ActivityBridge.update`. */
  async alertNotificationForCurrentActivity() {
    if (!this._initialized || (await this.screenIsLocked())) return
    const { activeActivity } = this
    if (activeActivity) await this.update({ ...activeActivity, useAlert: 'yes' })
  }
}

export const activityControllerModule = new ActivityControllerModule(activityBridge)
