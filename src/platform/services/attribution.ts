import { Platform } from 'react-native'
import { Adjust, AdjustConfig, AdjustDeeplink, AdjustEvent } from 'react-native-adjust'
import { buildSettings } from '../device/manifest'
import type { AdvertisingIds, AttributionSettings } from './attribution.types'

const { appToken } = buildSettings.adjust

const LONGEST_ATT_WAIT_S = 120

export const hasAttribution = () => appToken !== ''

export function startAttribution(settings: AttributionSettings) {
  const config = new AdjustConfig(appToken, AdjustConfig.EnvironmentProduction)
  config.setLogLevel(AdjustConfig.LogLevelError)
  if (settings.userId) {
    config.setExternalDeviceId(settings.userId)
    // The first report waits for the answer to the question about tracking, which an iPhone asks now.
    config.setAttConsentWaitingInterval(LONGEST_ATT_WAIT_S)
  }
  config.setAttributionCallback(settings.onAttribution)
  config.setSessionTrackingSucceededCallback(settings.onSession)
  // The app leads there itself; the service would open the link once more.
  config.disableDeferredDeeplinkOpening()
  config.setDeferredDeeplinkCallback(({ deeplink }) => settings.onDeferredDeeplink(deeplink))
  config.setSkanUpdatedCallback(settings.onConversionValue)
  config.setEventTrackingFailedCallback(settings.onEventFailure)
  Adjust.initSdk(config)
}

/** What the build has no token for stays unsent. Gives whether it was sent. */
export function trackAttributionEvent(token: string) {
  if (token) Adjust.trackEvent(new AdjustEvent(token))
  return token !== ''
}

/** Gives the number of the phone's answer. Only iOS has the question. */
export const requestTrackingAuthorization = () => new Promise<number>(Adjust.requestAppTrackingAuthorization)

/** Nothing of the service reaches the app any more. */
export const stopAttribution = () => Adjust.componentWillUnmount()

/** Before the start it counts from the start on. */
export const setMeasurementConsent = (isGiven: boolean) => Adjust.trackMeasurementConsent(isGiven)

export const addPartnerParameter = (key: string, value: string) =>
  Adjust.addGlobalPartnerParameter(key, value)

/** The service keeps them from run to run. */
export const forgetPartnerParameters = () => Adjust.removeGlobalPartnerParameters()

const ask = (question: (answer: (id: string | null) => void) => void) =>
  new Promise<string | undefined>((resolve) => question((id) => resolve(id || undefined)))

export async function readAdvertisingIds(): Promise<AdvertisingIds> {
  if (Platform.OS === 'ios') {
    const [adId, idfa, idfv] = await Promise.all([Adjust.getAdid, Adjust.getIdfa, Adjust.getIdfv].map(ask))
    return { adId, idfa, idfv }
  }
  const [adId, googleAdId] = await Promise.all([Adjust.getAdid, Adjust.getGoogleAdId].map(ask))
  return { adId, googleAdId }
}

/** The link that a short one of the service stands for; any other comes back as it is. */
export async function resolveAttributionLink(url: string) {
  if (!hasAttribution()) return url
  const resolved = await ask((answer) => Adjust.processAndResolveDeeplink(new AdjustDeeplink(url), answer))
  return resolved ?? url
}
