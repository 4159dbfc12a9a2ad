import { endConnection, getStorefront as getCountryCode, initConnection } from 'expo-iap'

/** The country of the store account, which the store tells only while it is connected. */
export async function getStorefront(): Promise<string | undefined> {
  await initConnection()
  try {
    return await getCountryCode()
  } finally {
    await endConnection()
  }
}
