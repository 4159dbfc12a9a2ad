import type { SeriesProgress } from '@/contract/records/progress'
import { settleProgress, toPlace } from './place'

/** "3 at 20": the third episode after 20 s. */
function progressAt(text: string, changes: Partial<SeriesProgress> = {}) {
  const [number = 0, seconds = 0] = [...text.matchAll(/[\d.]+/g)].map(Number)
  return {
    currentEpisodeId: 100 + number,
    currentEpisodeNumber: number,
    currentPosition: seconds * 1000,
    isCompleted: text.includes('end'),
    isAutoUnlock: null,
    countdownExpiresAt: null,
    ...changes,
  } as SeriesProgress
}

function read(progress: SeriesProgress | undefined) {
  if (!progress) return 'none'
  const { currentEpisodeNumber, currentPosition, isCompleted } = progress
  return `${currentEpisodeNumber} at ${currentPosition / 1000}${isCompleted ? ', the end' : ''}`
}

interface Case {
  title: string
  /** What the service may have from this device. */
  known: string[]
  held: string
  /** Its call has failed, though the service may have heard it. */
  hasFailed?: boolean
  told: string
  place: string
}

test.each<Case>([
  // Nobody was elsewhere.
  { title: 'who went on here', known: ['1 at 0'], held: '4 at 5', told: '1 at 0', place: '4 at 5' },
  { title: 'who went back here', known: ['5 at 30'], held: '2 at 0', told: '5 at 30', place: '2 at 0' },
  {
    title: 'who was refused for three episodes',
    known: ['1 at 0', '2 at 0', '3 at 0', '4 at 5'],
    held: '4 at 5',
    hasFailed: true,
    told: '1 at 0',
    place: '4 at 5',
  },
  {
    title: 'who was cut short while nothing had an answer',
    known: ['1 at 0', '2 at 0', '3 at 5'],
    held: '3 at 5',
    told: '1 at 0',
    place: '3 at 5',
  },
  {
    title: 'who went back after an answer was lost',
    known: ['5 at 0', '6 at 10'],
    held: '2 at 0',
    told: '6 at 10',
    place: '2 at 0',
  },
  {
    title: 'who has finished the series while the line was away',
    known: ['9 at 0', '9 at 0, end'],
    held: '9 at 0, end',
    hasFailed: true,
    told: '9 at 0',
    place: '9 at 0, the end',
  },
  {
    title: 'who has begun a finished series anew',
    known: ['9 at 0, end'],
    held: '1 at 0',
    told: '9 at 0, end',
    place: '1 at 0',
  },
  { title: 'whom the service has never heard of', known: [], held: '1 at 5', told: '', place: '1 at 5' },

  // They were, and have done nothing here.
  { title: 'who went on elsewhere', known: ['1 at 9'], held: '1 at 9', told: '3 at 0', place: '3 at 0' },
  { title: 'who went back elsewhere', known: ['5 at 9'], held: '5 at 9', told: '2 at 0', place: '2 at 0' },
  {
    title: 'who closed the page before the last answer, and went back elsewhere',
    known: ['5 at 4', '5 at 9'],
    held: '5 at 9',
    told: '2 at 0',
    place: '2 at 0',
  },
  {
    title: 'who went back elsewhere, while the player went on here by itself',
    known: ['5 at 9'],
    held: '5 at 14',
    told: '2 at 0',
    place: '2 at 0',
  },
  {
    title: 'who has finished the series elsewhere',
    known: ['5 at 9'],
    held: '5 at 9',
    told: '9 at 0, end',
    place: '9 at 0, the end',
  },
  {
    title: 'who has begun a finished series anew elsewhere',
    known: ['9 at 0, end'],
    held: '9 at 0, end',
    told: '2 at 0',
    place: '2 at 0',
  },
  { title: 'who is new on this device', known: [], held: '', told: '3 at 20', place: '3 at 20' },
  { title: 'whose progress was reset', known: ['3 at 0'], held: '3 at 0', told: '', place: 'none' },

  // They have gone on in both places.
  {
    title: 'who went on in the episode',
    known: ['5 at 9'],
    held: '5 at 40',
    told: '2 at 0',
    place: '5 at 40',
  },
  { title: 'who was further here', known: ['1 at 0'], held: '6 at 0', told: '4 at 0', place: '6 at 0' },
  { title: 'who was further elsewhere', known: ['1 at 0'], held: '4 at 0', told: '6 at 0', place: '6 at 0' },
  {
    title: 'who has finished the series here',
    known: ['1 at 0'],
    held: '9 at 0, end',
    told: '9 at 5',
    place: '9 at 0, the end',
  },
])('$title goes on at $place', ({ known, held, hasFailed, told, place }) => {
  const own = held
    ? progressAt(held, {
        known: known.length > 0 ? known.map((text) => toPlace(progressAt(text))) : undefined,
        isUnsent: hasFailed ?? !known.includes(held),
      })
    : undefined
  const tellsPlace = told ? progressAt(told) : undefined
  const settled = settleProgress({ held: own, asked: own, told: tellsPlace })
  expect(read(settled)).toBe(place)
  // What the service doesn't hold is sent.
  expect(settled?.isUnsent ?? false).toBe(place !== read(tellsPlace))
})

test('a series begun anew stays so where the service holds a finished one at its very end', () => {
  const held = progressAt('1 at 0', { known: [toPlace(progressAt('9 at 0, end'))], isUnsent: false })
  expect(read(settleProgress({ held, asked: held, told: progressAt('9 at 88, end') }))).toBe('1 at 0')
})

test('an answer from before the last reports is none of another device', () => {
  const asked = progressAt('3 at 0', {
    known: [toPlace(progressAt('2 at 0')), toPlace(progressAt('3 at 0'))],
  })
  const held = { ...asked, known: [toPlace(progressAt('3 at 0'))] }
  expect(read(settleProgress({ held, asked, told: progressAt('2 at 0') }))).toBe('3 at 0')
})

test('a service that rounds positions is told nothing again', () => {
  const held = progressAt('3 at 20.4')
  for (const told of ['3 at 20', '3 at 21'].map((text) => progressAt(text)))
    expect(settleProgress({ held, asked: held, told })?.isUnsent).toBe(false)
})

test.each([
  { isUnsent: false, told: '2 at 0', place: '2 at 0' },
  { isUnsent: true, told: '2 at 0', place: '5 at 0' },
  { isUnsent: true, told: '7 at 0', place: '7 at 0' },
])('a record of an earlier version, unsent: $isUnsent, meets $told', ({ isUnsent, told, place }) => {
  const held = progressAt('5 at 0', { isUnsent })
  expect(read(settleProgress({ held, asked: held, told: progressAt(told) }))).toBe(place)
})

test.each([
  { title: 'turned off elsewhere', asked: true, held: true, told: false, isAutoUnlock: false },
  { title: 'turned on elsewhere', asked: null, held: null, told: true, isAutoUnlock: true },
  { title: 'turned off here since', asked: true, held: false, told: true, isAutoUnlock: false },
])('an automatic unlock that was $title', ({ asked, held, told, isAutoUnlock }) => {
  const at = (choice: boolean | null) => progressAt('3 at 0', { isAutoUnlock: choice })
  expect(settleProgress({ held: at(held), asked: at(asked), told: at(told) })).toMatchObject({ isAutoUnlock })
})
