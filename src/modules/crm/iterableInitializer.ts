import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { firstScreen } from '@/platform/launch/firstScreen'
import { getLaunchTap } from '@/platform/pushes/notifications'
import { hasCrmSdk, setCrmUser, startCrmSdk } from '@/platform/services/crmSdk'
import { appConfigVariables, forThisEnvironment, runtimeEnvVariables } from '@/state/configuration'
import { setIsIterableInitialized } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'

/** Whether the viewer has launched the app by tapping a push from the CRM. */
const isLaunchedByCrmPush = () => Boolean(getLaunchTap()?.notification.request.trigger?.payload?.itbl)

/** Connects the app to the CRM. Its SDK runs even without the viewer's consent, because pushes need it. */
export class IterableInitializer {
  private starting?: Promise<void>
  private initialized = false
  /** Id of the current viewer. The SDK receives the id as soon as it has started. */
  private userId: string | null = null
  private isActive = false
  /**
   * Called for each link in the CRM's messages. Returns true if the app has handled the link, so that the SDK doesn't
   * open it.
   */
  onLink: (url: string) => boolean = () => false

  /** Starts the CRM's SDK once. After a failure, the next call tries again. Never rejects. */
  init() {
    this.starting ??= this.start()
    return this.starting
  }

  private async start() {
    const apiKey = forThisEnvironment(appConfigVariables.iterable.apiKey)
    if (!appConfigVariables.isIterableEnabled || !hasCrmSdk(apiKey)) return
    try {
      // On iOS, the SDK opens the link of a launching push a second time. The app only ignores the repeated link if it
      // arrives within two seconds, so don't wait for the first screen after such a push.
      if (!isLaunchedByCrmPush()) await firstScreen
      await startCrmSdk({ apiKey, scheme: runtimeEnvVariables.appName, onLink: this.onLink })
      store.dispatch(setIsIterableInitialized(true))
      this.initialized = true
      if (this.userId) setCrmUser(this.userId)
    } catch (error) {
      this.starting = undefined
      sendErrorToSentry({ name: 'IterableInitError', error, level: 'warning' })
    }
  }

  applyUserDataForTracking(userId: string) {
    this.setUser(userId, 'IterableUserInitializationError')
  }

  /** Stops the CRM's pushes to this device when the viewer signs out. */
  disableDevice() {
    this.setUser(null, 'IterableAPIError')
  }

  private setUser(userId: string | null, errorName: string) {
    this.userId = userId
    if (!this.initialized) return
    try {
      setCrmUser(userId)
    } catch (error) {
      sendErrorToSentry({ name: errorName, error, level: 'warning' })
    }
  }

  /** Events, profile updates and messages need the viewer's consent. Also starts the SDK if it has failed to start. */
  setTrackingEnabled(enabled: boolean) {
    this.isActive = enabled
    trackInfo('iterable_tracking_toggled', { enabled })
    void this.init()
  }

  getIsTrackingActive() {
    return appConfigVariables.isIterableEnabled && this.isActive
  }
}

export const iterableInitializer = new IterableInitializer()
