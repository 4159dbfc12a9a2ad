import { endConnection, getStorefront as getCountryCode, initConnection } from 'expo-iap'
import type { Storefront } from './appStore.types'

/** The store of the account that is signed in there; it answers only while connected. */
export async function getStorefront(): Promise<Storefront | undefined> {
  await initConnection()
  try {
    return { countryCode: await getCountryCode() }
  } finally {
    await endConnection()
  }
}
