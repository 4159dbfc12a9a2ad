import { endConnection, getStorefront as getCountryCode, initConnection } from 'expo-iap'

/** Returns the country code of the viewer's app store account, or undefined in browsers. */
export async function getStorefront(): Promise<string | undefined> {
  await initConnection()
  try {
    return await getCountryCode()
  } finally {
    await endConnection()
  }
}
