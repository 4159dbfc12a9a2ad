import { buildSettings } from './manifest'

/** What a browser test says that the device did. */
export interface TestDevice {
  /** The link that launched the app. */
  launchLink?: string
}

declare global {
  interface Window {
    testDevice?: TestDevice
  }
}

/** Production builds don't listen. */
export const testDevice = (): TestDevice =>
  (buildSettings.environment !== 'production' && window.testDevice) || {}
