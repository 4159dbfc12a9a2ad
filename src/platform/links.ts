import * as Linking from 'expo-linking'

/** The link that launched the app, if one did. */
export const getLaunchLink = () => Linking.getInitialURL()

/** Tells of every link that is opened while the app runs; gives a function that ends it. */
export function onLink(callback: (url: string) => void) {
  const subscription = Linking.addEventListener('url', ({ url }) => callback(url))
  return () => subscription.remove()
}
