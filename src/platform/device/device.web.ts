import { browserStorage } from '../storage/browserStorage'
import type { Device } from './device.types'
import { appVersion, buildSettings } from './manifest'

/** Has none of the other stores' prefixes, so that clearing them doesn't remove it. */
const ID_KEY = 'deviceId'

function readId() {
  const storedId = browserStorage.getItem(ID_KEY)
  if (storedId) return storedId
  const bytes = crypto.getRandomValues(new Uint8Array(16))
  const newId = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('')
  try {
    browserStorage.setItem(ID_KEY, newId)
  } catch {
    // The storage is full. The ID then lasts until the page is closed.
  }
  return newId
}

const { userAgent } = navigator
const [, browser = 'Browser', version = ''] = /(Firefox|Chrome|Safari)\/([\d.]+)/.exec(userAgent) ?? []
/** The model of a Samsung phone, which some browsers reveal. */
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

/** Returns the browser's name, because browsers don't know that of the device. */
export const readDeviceName = async () => browser
