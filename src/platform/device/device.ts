import { applicationId, getAndroidId, nativeApplicationVersion, nativeBuildVersion } from 'expo-application'
import { randomUUID } from 'expo-crypto'
import { brand, DeviceType, deviceName, deviceType, modelName, osName, osVersion } from 'expo-device'
import { AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY, getItem, setItem } from 'expo-secure-store'
import { Platform } from 'react-native'
import type { Device } from './device.types'

/**
 * Creates the device ID at the first launch and stores it in the keychain, which survives a reinstallation. The app
 * needs the ID synchronously, but the identifier that iOS provides is asynchronous.
 */
function keychainId() {
  const options = { keychainAccessible: AFTER_FIRST_UNLOCK_THIS_DEVICE_ONLY }
  const newId = randomUUID()
  try {
    const storedId = getItem('deviceId', options)
    if (!storedId) setItem('deviceId', newId, options)
    return storedId ?? newId
  } catch {
    // The keychain is locked. It may already contain an ID, so don't store the new one.
    return newId
  }
}

export const device: Device = {
  id: Platform.OS === 'android' ? getAndroidId() : keychainId(),
  type: DeviceType[deviceType ?? DeviceType.UNKNOWN].toLowerCase(),
  brand: brand ?? '',
  model: modelName ?? '',
  // On many Android phones `osName` is a build fingerprint instead of "Android".
  systemName: Platform.OS === 'android' ? 'Android' : (osName ?? ''),
  systemVersion: osVersion ?? '',
  appVersion: nativeApplicationVersion ?? '',
  appBuild: nativeBuildVersion ?? '',
  appId: applicationId ?? '',
}

/** Returns the name that the owner gave to the device. */
export async function readDeviceName() {
  if (!deviceName) throw new Error('The device has no name')
  return deviceName
}
