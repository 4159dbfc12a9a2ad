import { localStorage } from '@/state/storage/localStorage'

const DAY_MS = 86_400_000
const BADGE_DAYS = 7

/** True for seven days after the first call, or until the viewer has opened the puzzle. */
export function isPuzzleNew(now: number) {
  if (localStorage.get('hasInteractedWithDailyPuzzle')) return false
  const shownAt = localStorage.get('dailyPuzzleBadgeShownAt')
  if (shownAt === undefined) localStorage.save('dailyPuzzleBadgeShownAt', now)
  return (now - (shownAt ?? now)) / DAY_MS < BADGE_DAYS
}
