import { localStorage } from '@/state/storage/localStorage'

const DAY = 86_400_000
const DAYS_OF_BADGE = 7

/** The first question starts the days that the badge lasts; who has opened the puzzle needs it no more. */
export function isPuzzleNew(now: number) {
  if (localStorage.get('hasInteractedWithDailyPuzzle')) return false
  const shownAt = localStorage.get('dailyPuzzleBadgeShownAt')
  if (shownAt === undefined) localStorage.save('dailyPuzzleBadgeShownAt', now)
  return (now - (shownAt ?? now)) / DAY < DAYS_OF_BADGE
}
