const REPEAT_MS = 1000

const followedAt = new Map<string, number>()

/** Whether the same link was already followed less than a second ago, for example because of a double tap. */
export function isRepeatedLink(link: string) {
  const now = Date.now()
  const elapsedMs = now - (followedAt.get(link) ?? 0)
  followedAt.set(link, now)
  return elapsedMs >= 0 && elapsedMs < REPEAT_MS
}
