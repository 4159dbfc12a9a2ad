import type { ConsentSettings } from './consentSdk.types'

/** The consent service has no SDK for this app in a browser: it never starts, so nothing below is ever asked. */
export async function initializeOneTrustSDK(_settings: ConsentSettings): Promise<void> {
  throw new Error('The consent service does not run in browsers')
}

export const subscribeToConsentChanges =
  (_categoryIds: string[], _callback: (categoryId: string, isConsented: boolean) => void) => () => {}

export const getConsentStatusForCategory = async (_categoryId: string): Promise<boolean | undefined> =>
  undefined

export const shouldShowBanner = async () => false

export const clearOneTrustData = () => {}

export const showPreferenceCenterUI = () => {}
