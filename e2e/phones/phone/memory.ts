import { randomUUID } from 'node:crypto'

/** All data that a phone stores while the app is closed. */
export interface PhoneMemory {
  androidId: string
  secrets: Map<string, string>
  stores: Map<string, Map<string, unknown>>
  /** Whether the viewer allows everything in the consent service; undefined until they have chosen. */
  consent?: boolean
  willRefuseConsent?: boolean
  isLinkTrackingOff: boolean
  /** True if the phone can't reach the link service, for example because of a tracker blocker. */
  isLinkServiceBlocked?: boolean
  /** The link that led to the installation. The link service and the attribution service deliver it only once. */
  firstLink?: { fromLinkService?: object; fromAttribution?: string }
  /** The data that the link service has delivered last. It survives a launch, but not a refusal. */
  linkData?: object
}

/** Returns the memory of a phone on which the app was just installed. */
export const createMemory = (): PhoneMemory => ({
  androidId: randomUUID(),
  secrets: new Map(),
  stores: new Map(),
  isLinkTrackingOff: false,
})

/** Returns the memory after onboarding and with full consent. With it, the app opens the home screen. */
export const createUsedMemory = (): PhoneMemory => ({
  ...createMemory(),
  secrets: new Map([['didCompleteOnboarding', 'true']]),
  consent: true,
})
