const WINDOW_MS = 2000

let navigated: { url: string; at: number } | undefined

/** A tapped notification leads to its link by itself; the system may then open the same link once more. */
export function setNotificationNavigatedToUrl(url: string) {
  navigated = { url, at: Date.now() }
}

/** True once for the link that a notification has just led to. */
export function shouldSkipLinkingForNotificationUrl(url: string) {
  if (navigated?.url !== url) return false
  const { at } = navigated
  navigated = undefined
  return Date.now() - at <= WINDOW_MS
}
