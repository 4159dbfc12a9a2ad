import { randomUUID } from 'node:crypto'

/** What a phone stores while the app is closed. */
export interface PhoneMemory {
  androidId: string
  secrets: Map<string, string>
  stores: Map<string, Map<string, unknown>>
  /** Whether the viewer allows everything in the consent service; undefined until they have chosen. */
  consent?: boolean
  isLinkTrackingOff: boolean
}

/** A phone on which the app has just been installed. */
export const createMemory = (): PhoneMemory => ({
  androidId: randomUUID(),
  secrets: new Map(),
  stores: new Map(),
  isLinkTrackingOff: false,
})

/** A phone on which onboarding is finished and everything is allowed: the app opens on the home screen. */
export const createUsedMemory = (): PhoneMemory => ({
  ...createMemory(),
  secrets: new Map([['didCompleteOnboarding', 'true']]),
  consent: true,
})
