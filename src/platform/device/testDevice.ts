import type { LinkData } from '../links/linkService.types'
import type { NotificationRequest, NotificationResponse } from '../pushes/notifications.types'
import type { Attribution } from '../services/attribution.types'
import { buildSettings } from './manifest'

/** Lets browser tests simulate what only phones have. */
export interface TestDevice {
  launchLink?: string
  /** The notification that launched the app. */
  launchTap?: NotificationResponse
  /** The attribution service's data about this installation. Undefined turns the service off. */
  attribution?: Attribution
  /** The link service's data about the link that launched the app. Undefined turns the service off. */
  linkData?: LinkData
}

/** Events that tests can send with `dispatchEvent(new CustomEvent('device-link', { detail }))`, and their details. */
export interface TestDeviceEvents {
  link: string
  /** The attribution service reports a link that the viewer had opened before the installation. */
  deferredLink: string
  /** The link service reports a link. */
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

/** Returns a function that unsubscribes. */
export function onTestDeviceEvent<Name extends keyof TestDeviceEvents>(
  name: Name,
  callback: (detail: TestDeviceEvents[Name]) => void,
) {
  if (!isEnabled) return () => {}
  const listener = (event: Event) => callback((event as CustomEvent<TestDeviceEvents[Name]>).detail)
  window.addEventListener(`device-${name}`, listener)
  return () => window.removeEventListener(`device-${name}`, listener)
}
