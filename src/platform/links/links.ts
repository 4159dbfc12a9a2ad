import * as Linking from 'expo-linking'
import { Platform } from 'react-native'

/**
 * The link that opened the app, if one did: also one that came while it was starting, when nobody listened. Android
 * tells the newest by itself.
 */
export const getLaunchLink = async () =>
  Platform.OS === 'ios' ? Linking.getLinkingURL() : Linking.getInitialURL()

/** Tells of every link that is opened while the app runs; gives a function that ends it. */
export function onLink(callback: (url: string) => void) {
  const subscription = Linking.addEventListener('url', ({ url }) => callback(url))
  return () => subscription.remove()
}
