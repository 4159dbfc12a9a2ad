import { Dimensions, Platform } from 'react-native'
import { getStorefront } from '@/platform/appStore'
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

/** The country of the viewer's app-store account, where the store tells one. */
export async function getStoreCountryCode() {
  const code = await getStorefront()
  return code?.length === 3 ? toAlpha2(code) : code || undefined
}
