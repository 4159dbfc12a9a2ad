import { arrangeSlots } from './slots'

/** One letter a page: the current one, one that may load, or one that shows its poster. */
function draw(pageCount: number, nearest: number, current: number, isCurrentServed = true) {
  return arrangeSlots({ pageCount, nearest, current, isCurrentServed }).map(
    ({ page, isCurrent, mayLoad }) => `${page}${isCurrent ? ' plays' : mayLoad ? ' loads' : ''}`,
  )
}

test.each([
  { title: 'opened on the first page', state: draw(60, 0, 0), slots: ['0 plays', '1 loads', '2'] },
  { title: 'the current clip alone at first', state: draw(60, 0, 0, false), slots: ['0 plays', '1', '2'] },
  { title: 'one page on', state: draw(60, 1, 1), slots: ['0 loads', '1 plays', '2 loads'] },
  { title: 'half-way to the next page', state: draw(60, 2, 1), slots: ['3', '1 plays', '2 loads'] },
  { title: 'arrived there', state: draw(60, 2, 2), slots: ['3 loads', '1 loads', '2 plays'] },
  { title: 'a jump', state: draw(60, 30, 30, false), slots: ['30 plays', '31', '29'] },
  { title: 'the last page', state: draw(60, 59, 59), slots: ['57', '58 loads', '59 plays'] },
  { title: 'two pages', state: draw(2, 1, 1), slots: ['0 loads', '1 plays'] },
  { title: 'one page', state: draw(1, 0, 0), slots: ['0 plays'] },
])('$title', ({ state, slots }) => expect(state).toEqual(slots))

test('a swipe changes the page of one player only', () => {
  for (let page = 1; page < 58; page++) {
    const pages = (nearest: number) =>
      arrangeSlots({ pageCount: 60, nearest, current: page, isCurrentServed: true }).map((slot) => slot.page)
    const before = pages(page)
    expect(pages(page + 1).filter((other, slot) => other !== before[slot])).toHaveLength(1)
  }
})
