import { browserStorage } from '../storage/browserStorage'
import type { Device } from './device.types'
import { appVersion, buildSettings } from './manifest'

/** This key doesn't belong to a key-value store, so the ID stays when the app's data is cleared. */
const ID_KEY = 'deviceId'

function readId() {
  const storedId = browserStorage.getItem(ID_KEY)
  if (storedId) return storedId
  const bytes = crypto.getRandomValues(new Uint8Array(16))
  const newId = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('')
  try {
    browserStorage.setItem(ID_KEY, newId)
  } catch {
    // The browser's storage is full, so this ID only lasts until the page is closed.
  }
  return newId
}

const { userAgent } = navigator
const [, browser = 'Browser', version = ''] = /(Firefox|Chrome|Safari)\/([\d.]+)/.exec(userAgent) ?? []
/** The model number of a Samsung phone. Only some browsers reveal it. */
const [samsung] = /\bSM-\w+/.exec(userAgent) ?? []
const isTablet = /iPad|Android(?!.*Mobile)/.test(userAgent)

export const device: Device = {
  id: readId(),
  type: isTablet ? 'tablet' : /Mobile/.test(userAgent) ? 'phone' : 'desktop',
  brand: '',
  model: samsung ?? browser,
  systemName: 'Web',
  systemVersion: version,
  appVersion,
  appBuild: buildSettings.buildNumber,
  appId: buildSettings.appId,
}

/** Returns the browser's name, because web pages can't read the device's name. */
export const readDeviceName = async () => browser
