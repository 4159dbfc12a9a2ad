const WINDOW_MS = 2000

let followed: { url: string; at: number } | undefined

/**
 * Call this when the app opens the link of a tapped notification, because the system may pass the same link to the app
 * again.
 */
export function setNotificationNavigatedToUrl(url: string) {
  followed = { url, at: Date.now() }
}

/**
 * Whether to ignore a link, because the app has just opened it for a tapped notification. Returns true only once for
 * each tap.
 */
export function shouldSkipLinkingForNotificationUrl(url: string) {
  if (followed?.url !== url) return false
  const { at } = followed
  followed = undefined
  return Date.now() - at <= WINDOW_MS
}
