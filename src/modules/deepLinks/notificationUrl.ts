const WINDOW_MS = 2000

let followed: { url: string; at: number } | undefined

/** Call this when the app follows the link of a tapped notification. The system may then open the same link, too. */
export function setNotificationNavigatedToUrl(url: string) {
  followed = { url, at: Date.now() }
}

/** Returns true once for a link that the app has just followed because of a notification. */
export function shouldSkipLinkingForNotificationUrl(url: string) {
  if (followed?.url !== url) return false
  const { at } = followed
  followed = undefined
  return Date.now() - at <= WINDOW_MS
}
