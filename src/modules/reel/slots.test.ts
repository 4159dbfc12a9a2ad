import { arrangeSlots, movePager, openPager } from './slots'

interface Situation {
  pages?: number
  current: number
  nearest?: number
  isMoving?: boolean
  isCurrentServed?: boolean
  isNextServed?: boolean
}

/** Each page with its visibility, and whether it may load. */
const draw = ({
  pages = 60,
  current,
  nearest = current,
  isMoving = false,
  isCurrentServed = true,
  isNextServed = true,
}: Situation) =>
  arrangeSlots({ pageCount: pages, nearest, current, isMoving, isCurrentServed, isNextServed }).map(
    ({ page, visibility, mayLoad }) => `${page} ${visibility}${mayLoad ? '' : ', empty'}`,
  )

test.each<[title: string, situation: Situation, slots: string[]]>([
  ['opened on the first page', { current: 0 }, ['0 visible', '1 hidden', '2 hidden, empty']],
  [
    'the current clip alone at first',
    { current: 0, isCurrentServed: false },
    ['0 visible', '1 hidden, empty', '2 hidden, empty'],
  ],
  ['one page on', { current: 1 }, ['0 hidden', '1 visible', '2 hidden']],
  [
    'the next clip before the last one',
    { current: 1, isNextServed: false },
    ['0 hidden, empty', '1 visible', '2 hidden'],
  ],
  ['under a finger', { current: 1, isMoving: true }, ['0 hidden', '1 leaving', '2 hidden']],
  [
    'half-way to the next page, which may load whatever the other needs',
    { current: 1, nearest: 2, isMoving: true, isCurrentServed: false },
    ['3 hidden, empty', '1 leaving', '2 arriving'],
  ],
  ['arrived there', { current: 2 }, ['3 hidden', '1 hidden', '2 visible']],
  ['a jump', { current: 30, isCurrentServed: false }, ['30 visible', '31 hidden, empty', '29 hidden, empty']],
  ['the last page', { current: 59, isNextServed: false }, ['57 hidden, empty', '58 hidden', '59 visible']],
  ['two pages', { pages: 2, current: 1 }, ['0 hidden', '1 visible']],
  ['one page', { pages: 1, current: 0 }, ['0 visible']],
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
