import { applicationId, getAndroidId, nativeApplicationVersion, nativeBuildVersion } from 'expo-application'
import { randomUUID } from 'expo-crypto'
import { brand, DeviceType, deviceName, deviceType, modelName, osName, osVersion } from 'expo-device'
import { AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY, getItem, setItem } from 'expo-secure-store'
import { Platform } from 'react-native'
import type { Device } from './device.types'

/** iOS tells its own identifier only later, so the app keeps one in the keychain, which outlives the app. */
function keychainId() {
  const options = { keychainAccessible: AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY }
  const fresh = randomUUID()
  try {
    const kept = getItem('deviceId', options)
    if (!kept) setItem('deviceId', fresh, options)
    return kept ?? fresh
  } catch {
    // What a closed keychain holds must not be replaced.
    return fresh
  }
}

export const device: Device = {
  id: Platform.OS === 'android' ? getAndroidId() : keychainId(),
  type: DeviceType[deviceType ?? DeviceType.UNKNOWN].toLowerCase(),
  brand: brand ?? '',
  model: modelName ?? '',
  // Many Android phones tell the fingerprint of their build instead.
  systemName: Platform.OS === 'android' ? 'Android' : (osName ?? ''),
  systemVersion: osVersion ?? '',
  appVersion: nativeApplicationVersion ?? '',
  appBuild: nativeBuildVersion ?? '',
  appId: applicationId ?? '',
}

/** The name that the owner gave to the device. */
export async function readDeviceName() {
  if (!deviceName) throw new Error('The device tells no name')
  return deviceName
}
