import { Platform } from 'react-native'
import { Adjust, AdjustConfig, AdjustDeeplink, AdjustEvent } from 'react-native-adjust'
import { buildSettings } from '../device/manifest'
import type { AdvertisingIds, AttributionSettings } from './attribution.types'

const { appToken } = buildSettings.adjust

const MAX_ATT_DELAY_SECONDS = 120

export const hasAttribution = () => appToken !== ''

export function startAttribution(settings: AttributionSettings) {
  const config = new AdjustConfig(appToken, AdjustConfig.EnvironmentProduction)
  config.setLogLevel(AdjustConfig.LogLevelError)
  if (settings.userId) {
    config.setExternalDeviceId(settings.userId)
    // Delays the first report until the viewer has answered the system's tracking dialog.
    config.setAttConsentWaitingInterval(MAX_ATT_DELAY_SECONDS)
  }
  config.setAttributionCallback(settings.onAttribution)
  config.setSessionTrackingSucceededCallback(settings.onSession)
  // The callback below passes the link to the app, so the SDK shouldn't open it, too.
  config.disableDeferredDeeplinkOpening()
  config.setDeferredDeeplinkCallback(({ deeplink }) => settings.onDeferredDeeplink(deeplink))
  config.setSkanUpdatedCallback(settings.onConversionValue)
  config.setEventTrackingFailedCallback(settings.onEventFailure)
  Adjust.initSdk(config)
}

/** Sends an event, unless its token is empty. Returns whether it was sent. */
export function trackAttributionEvent(token: string) {
  if (token) Adjust.trackEvent(new AdjustEvent(token))
  return token !== ''
}

/** Opens the system's tracking dialog, which only exists on iOS. Returns the status code of the viewer's answer. */
export const requestTrackingAuthorization = () => new Promise<number>(Adjust.requestAppTrackingAuthorization)

/** Removes all callbacks that `startAttribution` has set. */
export const stopAttribution = () => Adjust.componentWillUnmount()

/** May be called before `startAttribution`. */
export const setMeasurementConsent = (isGiven: boolean) => Adjust.trackMeasurementConsent(isGiven)

export const addPartnerParameter = (key: string, value: string) =>
  Adjust.addGlobalPartnerParameter(key, value)

/** Removes what `addPartnerParameter` has added. The SDK would otherwise keep it for later launches. */
export const forgetPartnerParameters = () => Adjust.removeGlobalPartnerParameters()

/** Removes only the parameters about the viewer. The others describe the device. */
export function forgetViewerParameters() {
  for (const key of ['external_id', 'em']) Adjust.removeGlobalPartnerParameter(key)
}

/** Turns a callback of the SDK into a promise. */
const toPromise = (call: (callback: (value: string | null) => void) => void) =>
  new Promise<string | undefined>((resolve) => call((value) => resolve(value || undefined)))

export async function readAdvertisingIds(): Promise<AdvertisingIds> {
  if (Platform.OS === 'ios') {
    const [adId, idfa, idfv] = await Promise.all(
      [Adjust.getAdid, Adjust.getIdfa, Adjust.getIdfv].map(toPromise),
    )
    return { adId, idfa, idfv }
  }
  const [adId, googleAdId] = await Promise.all([Adjust.getAdid, Adjust.getGoogleAdId].map(toPromise))
  return { adId, googleAdId }
}

/** Resolves a short link of Adjust, the attribution service, to its target. Returns other links unchanged. */
export async function resolveAttributionLink(url: string) {
  if (!hasAttribution()) return url
  const resolved = await toPromise((callback) =>
    Adjust.processAndResolveDeeplink(new AdjustDeeplink(url), callback),
  )
  return resolved ?? url
}
