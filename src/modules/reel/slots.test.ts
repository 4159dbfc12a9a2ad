import { arrangeSlots, type PagerState } from './slots'

const arrange = (pager: Partial<PagerState> & { current: number }) =>
  arrangeSlots({ pageCount: 60, nearest: pager.current, isMoving: false, ...pager })

test.each<[title: string, pager: Parameters<typeof arrange>[0], slots: string[]]>([
  ['the first page', { current: 0 }, ['0 visible', '1 hidden', '2 hidden']],
  ['the second page', { current: 1 }, ['0 hidden', '1 visible', '2 hidden']],
  ['a touched page', { current: 1, isMoving: true }, ['0 hidden', '1 leaving', '2 hidden']],
  [
    'a swipe that has passed the middle of the page',
    { current: 1, nearest: 2, isMoving: true },
    ['3 hidden', '1 leaving', '2 arriving'],
  ],
  ['the next page', { current: 2 }, ['3 hidden', '1 hidden', '2 visible']],
  ['the last page', { current: 59 }, ['57 hidden', '58 hidden', '59 visible']],
  ['the second of two pages', { pageCount: 2, current: 1 }, ['0 hidden', '1 visible']],
  ['a single page', { pageCount: 1, current: 0 }, ['0 visible']],
])('arranges the players for %s', (_, pager, slots) => {
  expect(arrange(pager).map(({ page, visibility }) => `${page} ${visibility}`)).toEqual(slots)
})

test('gives only one player another page in each swipe', () => {
  for (let current = 1; current < 58; current++) {
    const before = arrange({ current })
    const after = arrange({ current, nearest: current + 1 })
    expect(after.filter(({ page }, slot) => page !== before[slot]?.page)).toHaveLength(1)
  }
})
