import { localStorage } from '@/state/storage/localStorage'
import { isPuzzleNew } from './isPuzzleNew'

const firstVisit = 1_700_000_000_000
const day = 86_400_000

test.each([
  [0, true],
  [6, true],
  [7, false],
  [8, false],
])('shows the badge %i days after the first visit: %s', (days, isNew) => {
  localStorage.remove('dailyPuzzleBadgeShownAt')
  expect(isPuzzleNew(firstVisit)).toBe(true)
  expect(isPuzzleNew(firstVisit + days * day)).toBe(isNew)
})

test('does not show the badge after the puzzle was opened', () => {
  localStorage.save('hasInteractedWithDailyPuzzle', true)
  expect(isPuzzleNew(firstVisit)).toBe(false)
})
