const REPEAT_MS = 1000

const followedAt = new Map<string, number>()

/** Returns true if the same link was followed less than a second ago, as after a double tap. */
export function isRepeatedLink(link: string) {
  const now = Date.now()
  const elapsedMs = now - (followedAt.get(link) ?? 0)
  followedAt.set(link, now)
  return elapsedMs >= 0 && elapsedMs < REPEAT_MS
}
