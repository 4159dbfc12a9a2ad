import * as Linking from 'expo-linking'
import { Platform } from 'react-native'

/**
 * Returns the link that launched the app, or a newer one that arrived before `onLink` was called. On iOS only
 * `getLinkingURL` returns the newer one.
 */
export const getLaunchLink = async () =>
  Platform.OS === 'ios' ? Linking.getLinkingURL() : Linking.getInitialURL()

/** Calls back for every link that is opened while the app runs. Returns a function that unsubscribes. */
export function onLink(callback: (url: string) => void) {
  const subscription = Linking.addEventListener('url', ({ url }) => callback(url))
  return () => subscription.remove()
}
