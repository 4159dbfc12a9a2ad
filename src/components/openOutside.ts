import { Linking } from 'react-native'

/** Opens the address in a browser or in the app that handles it. Does nothing if the system can't open it. */
export function openOutside(address: string) {
  Linking.openURL(address).catch(() => {})
}
