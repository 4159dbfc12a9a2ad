import { browserStorage } from '../storage/browserStorage'
import type { Device } from './device.types'
import { appVersion, buildSettings } from './manifest'

/** Outside the prefixes of the other stores, so that no wipe of theirs reaches it. */
const idKey = 'deviceId'

function readId() {
  const kept = browserStorage.getItem(idKey)
  if (kept) return kept
  const bytes = crypto.getRandomValues(new Uint8Array(16))
  const fresh = Array.from(bytes, (byte) => byte.toString(16).padStart(2, '0')).join('')
  try {
    browserStorage.setItem(idKey, fresh)
  } catch {
    // A full storage: the id lasts as long as the page.
  }
  return fresh
}

const { userAgent } = navigator
const [, browser = 'Browser', version = ''] = /(Firefox|Chrome|Safari)\/([\d.]+)/.exec(userAgent) ?? []
/** Some browsers tell which of Samsung's phones they run on. */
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

/** A browser tells no name of the device. */
export const readDeviceName = async () => browser
