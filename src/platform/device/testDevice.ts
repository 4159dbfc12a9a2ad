import type { LinkFacts } from '../links/linkService.types'
import type { NotificationRequest, NotificationResponse } from '../pushes/notifications.types'
import type { Attribution } from '../services/attribution.types'
import { buildSettings } from './manifest'

/** What a browser test says that the device did. */
export interface TestDevice {
  /** The link that launched the app. */
  launchLink?: string
  /** The tap on a notification that launched it. */
  launchTap?: NotificationResponse
  /** What the attribution service knows of the viewer's way to the app; without it there is no such service. */
  attribution?: Attribution
  /** What the link service tells of the link that led to the app; without it there is no such service. */
  linkFacts?: LinkFacts
}

/** What a browser test lets happen while the app runs: `dispatchEvent(new CustomEvent('device-link', { detail }))`. */
export interface TestDeviceEvents {
  /** A link was opened. */
  link: string
  /** The attribution service tells of a link that the viewer had followed before the installation. */
  deferredLink: string
  /** The link service tells of a link that was opened. */
  linkFacts: LinkFacts
  /** A notification came while the app was in front. */
  push: NotificationRequest
  /** The viewer tapped one. */
  tap: NotificationResponse
  /** The viewer shook the phone. */
  shake: undefined
}

declare global {
  interface Window {
    testDevice?: TestDevice
  }
}

/** Production builds don't listen. */
const isListening = buildSettings.environment !== 'production'

export const testDevice = (): TestDevice => (isListening && window.testDevice) || {}

/** Gives a function that ends it. */
export function onTestDeviceEvent<Name extends keyof TestDeviceEvents>(
  name: Name,
  callback: (detail: TestDeviceEvents[Name]) => void,
) {
  if (!isListening) return () => {}
  const listener = (event: Event) => callback((event as CustomEvent<TestDeviceEvents[Name]>).detail)
  window.addEventListener(`device-${name}`, listener)
  return () => window.removeEventListener(`device-${name}`, listener)
}
