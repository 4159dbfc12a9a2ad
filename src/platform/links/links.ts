import * as Linking from 'expo-linking'
import { Platform } from 'react-native'

/** Returns the link that launched the app, or a newer one that arrived while `onLink` had no callback. */
export async function getLaunchLink() {
  // On Android, this waits until the system has opened the app's window with the link. Its result isn't used, because
  // Branch's SDK removes the link's id from it.
  if (Platform.OS === 'android') await Linking.getInitialURL()
  return Linking.getLinkingURL()
}

/** Call when the launch link was followed. Otherwise `getLaunchLink` would return it again, for example after a sign-out. */
export const forgetLaunchLink = () => Linking.clearInitialURL()

/** Calls back for every link that is opened while the app runs. Returns a function that unsubscribes. */
export function onLink(callback: (url: string) => void) {
  const subscription = Linking.addEventListener('url', ({ url }) => {
    // Delayed, because iOS stores a web link only after this event.
    setTimeout(forgetLaunchLink, 1000)
    callback(url)
  })
  return () => subscription.remove()
}
