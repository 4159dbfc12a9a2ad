import { arrangeSlots, movePager, openPager } from './slots'

interface Situation {
  pages?: number
  current: number
  nearest?: number
  isMoving?: boolean
  isCurrentServed?: boolean
  isNextServed?: boolean
}

/** Each page with its place, and whether it may load. */
const draw = ({
  pages = 60,
  current,
  nearest = current,
  isMoving = false,
  isCurrentServed = true,
  isNextServed = true,
}: Situation) =>
  arrangeSlots({ pageCount: pages, nearest, current, isMoving, isCurrentServed, isNextServed }).map(
    ({ page, place, mayLoad }) => `${page} ${place}${mayLoad ? '' : ', empty'}`,
  )

test.each<[title: string, situation: Situation, slots: string[]]>([
  ['opened on the first page', { current: 0 }, ['0 in view', '1 away', '2 away, empty']],
  [
    'the current clip alone at first',
    { current: 0, isCurrentServed: false },
    ['0 in view', '1 away, empty', '2 away, empty'],
  ],
  ['one page on', { current: 1 }, ['0 away', '1 in view', '2 away']],
  [
    'the next clip before the last one',
    { current: 1, isNextServed: false },
    ['0 away, empty', '1 in view', '2 away'],
  ],
  ['under a finger', { current: 1, isMoving: true }, ['0 away', '1 leaving', '2 away']],
  [
    'half-way to the next page, which may load whatever the other needs',
    { current: 1, nearest: 2, isMoving: true, isCurrentServed: false },
    ['3 away, empty', '1 leaving', '2 arriving'],
  ],
  ['arrived there', { current: 2 }, ['3 away', '1 away', '2 in view']],
  ['a jump', { current: 30, isCurrentServed: false }, ['30 in view', '31 away, empty', '29 away, empty']],
  ['the last page', { current: 59, isNextServed: false }, ['57 away, empty', '58 away', '59 in view']],
  ['two pages', { pages: 2, current: 1 }, ['0 away', '1 in view']],
  ['one page', { pages: 1, current: 0 }, ['0 in view']],
])('%s', (_, situation, slots) => expect(draw(situation)).toEqual(slots))

test('a swipe changes the page of one player only', () => {
  for (let page = 1; page < 58; page++) {
    const state = { ...openPager(60, page), isMoving: true }
    const pages = (nearest: number) =>
      arrangeSlots(movePager(state, { type: 'approach', page: nearest })).map((slot) => slot.page)
    const before = pages(page)
    expect(pages(page + 1).filter((other, slot) => other !== before[slot])).toHaveLength(1)
  }
})
