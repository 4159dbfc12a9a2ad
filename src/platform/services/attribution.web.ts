import { onTestDeviceEvent, testDevice } from '../device/testDevice'
import type { AdvertisingIds, AttributionSettings } from './attribution.types'

/** Adjust, the attribution service, only works on phones, but browser tests can simulate it. */
export const hasAttribution = () => testDevice().attribution !== undefined

export function startAttribution({ onAttribution, onDeferredDeeplink }: AttributionSettings) {
  onTestDeviceEvent('deferredLink', onDeferredDeeplink)
  const { attribution } = testDevice()
  if (attribution) onAttribution(attribution)
}

export const trackAttributionEvent = (_token: string) => true

export const requestTrackingAuthorization = async () => 0

export const stopAttribution = () => {}

export const setMeasurementConsent = (_isGiven: boolean) => {}

export const addPartnerParameter = (_key: string, _value: string) => {}

export const forgetPartnerParameters = () => {}

export const forgetViewerParameters = () => {}

export const readAdvertisingIds = async (): Promise<AdvertisingIds> => ({})

export const resolveAttributionLink = async (url: string) => url
