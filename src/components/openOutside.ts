import { Linking } from 'react-native'

/** In a browser or the app that owns the address. What the system can't open stays closed. */
export function openOutside(address: string) {
  Linking.openURL(address).catch(() => {})
}
