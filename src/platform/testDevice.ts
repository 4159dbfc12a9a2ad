import type { Attribution } from './attribution.types'
import { buildSettings } from './manifest'

/** What a browser test says that the device did. */
export interface TestDevice {
  /** The link that launched the app. */
  launchLink?: string
  /** What the attribution service knows of the viewer's way to the app; without it there is no such service. */
  attribution?: Attribution
}

declare global {
  interface Window {
    testDevice?: TestDevice
  }
}

/** Production builds don't listen. */
export const testDevice = (): TestDevice =>
  (buildSettings.environment !== 'production' && window.testDevice) || {}
