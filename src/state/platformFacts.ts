import { Dimensions, Platform } from 'react-native'
import { getStorefront } from '@/platform/device/appStore'
import { appConfigVariables } from './configuration'
import { toAlpha2 } from './countryCodes'

export const isIos = Platform.OS === 'ios'
export const isAndroid = Platform.OS === 'android'
export const isWeb = Platform.OS === 'web'

export const FIREBASE_PROJECT_ID = appConfigVariables.firebase.projectId

export function getDeviceUIOrientation() {
  const { width, height } = Dimensions.get('window')
  return width > height ? 'landscape' : 'portrait'
}

/** The two-letter country code of the viewer's app store account. Undefined in browsers. */
export async function getStoreCountryCode() {
  const code = await getStorefront()
  return code?.length === 3 ? toAlpha2(code) : code || undefined
}
