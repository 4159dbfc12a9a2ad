import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { consentBasedServiceRegistry } from '@/consent/consentBasedServiceRegistry'
import { firstScreen } from '@/platform/launch/firstScreen'
import { getLaunchTap } from '@/platform/pushes/notifications'
import { hasCrmSdk, setCrmUser, startCrmSdk } from '@/platform/services/crmSdk'
import { appConfigVariables, forThisEnvironment, runtimeEnvVariables } from '@/state/configuration'
import { setIsIterableInitialized } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'

/** An iPhone's SDK then opens the push's link as well, which must come while the first time is remembered. */
const isOpenedByOwnPush = () => Boolean(getLaunchTap()?.notification.request.trigger?.payload?.itbl)

/**
 * Two gates lead to the CRM: its SDK runs and knows the viewer whatever they allow, but the app tells it of them only
 * while consent lets it, which the listeners of consent say.
 */
export class IterableInitializer {
  private starting?: Promise<void>
  private initialized = false
  /** As the app last said; until it runs, the SDK doesn't know. */
  private userId: string | null = null
  private isActive = false
  /** Asked about each link of the CRM's messages; answers true when the app opens it itself. */
  onLink: (url: string) => boolean = () => false

  /** Starts the SDK once; after a failure the next call tries again. Never rejects. */
  init() {
    this.starting ??= this.start()
    return this.starting
  }

  private async start() {
    const apiKey = forThisEnvironment(appConfigVariables.iterable.apiKey)
    if (!appConfigVariables.isIterableEnabled || !hasCrmSdk(apiKey)) return
    try {
      if (!isOpenedByOwnPush()) await firstScreen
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

  /** Whoever comes next doesn't get the last viewer's pushes. */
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

  setTrackingEnabled(enabled: boolean) {
    this.isActive = enabled
    trackInfo('iterable_tracking_toggled', { enabled })
  }

  getIsTrackingActive() {
    return appConfigVariables.isIterableEnabled && this.isActive
  }
}

/** The app's only one. */
export const iterableInitializer = new IterableInitializer()
consentBasedServiceRegistry.registerIterableInitializer(iterableInitializer)
