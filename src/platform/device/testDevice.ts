import type { LinkData } from '../links/linkService.types'
import type { NotificationRequest, NotificationResponse } from '../pushes/notifications.types'
import type { Attribution } from '../services/attribution.types'
import { buildSettings } from './manifest'

/** Browser tests set `window.testDevice` to simulate features that only phones have. */
export interface TestDevice {
  launchLink?: string
  /** The notification that launched the app. */
  launchTap?: NotificationResponse
  /** Simulated data of Adjust, the attribution service, about this installation. If undefined, Adjust is turned off. */
  attribution?: Attribution
  /** Simulated data of Branch, the link service, about the launch link. If undefined, Branch is turned off. */
  linkData?: LinkData
}

/** Events that tests can send with `dispatchEvent(new CustomEvent('device-link', { detail }))`, and their details. */
export interface TestDeviceEvents {
  link: string
  /** Adjust reports a link that the viewer had opened before installing the app. */
  deferredLink: string
  /** Branch reports data about a link that the viewer has opened. */
  linkData: LinkData
  /** A notification has arrived while the app is in the foreground. */
  push: NotificationRequest
  /** The viewer has tapped a notification. */
  tap: NotificationResponse
  shake: undefined
}

declare global {
  interface Window {
    testDevice?: TestDevice
  }
}

const isEnabled = buildSettings.environment !== 'production'

export const testDevice = (): TestDevice => (isEnabled && window.testDevice) || {}

/** Calls back for each event with this name. Returns a function that unsubscribes. */
export function onTestDeviceEvent<Name extends keyof TestDeviceEvents>(
  name: Name,
  callback: (detail: TestDeviceEvents[Name]) => void,
) {
  if (!isEnabled) return () => {}
  const listener = (event: Event) => callback((event as CustomEvent<TestDeviceEvents[Name]>).detail)
  window.addEventListener(`device-${name}`, listener)
  return () => window.removeEventListener(`device-${name}`, listener)
}
