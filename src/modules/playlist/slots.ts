/** The page before, the page in view and the page after have a player each; so swipes never wait for one. */
const SLOT_COUNT = 3

export interface PagerState {
  pageCount: number
  /** Covers most of the view; changes half-way through a swipe. */
  nearest: number
  /** Fills the view, or did so last: its clip is the one that plays. */
  current: number
  /** The current clip moves, or never will: its neighbours may use the line. */
  isCurrentServed: boolean
}

export interface Slot {
  page: number
  isCurrent: boolean
  /** Else the page shows its poster alone. */
  mayLoad: boolean
}

/** What each player holds. A page always has the player of its number modulo three. */
export function arrangeSlots({ pageCount, nearest, current, isCurrentServed }: PagerState): Slot[] {
  const first = Math.max(0, Math.min(nearest - 1, pageCount - SLOT_COUNT))
  const slots: Slot[] = []
  for (let page = first; page < Math.min(first + SLOT_COUNT, pageCount); page++) {
    const distance = Math.abs(page - current)
    slots[page % SLOT_COUNT] = {
      page,
      isCurrent: distance === 0,
      mayLoad: distance === 0 || (distance === 1 && isCurrentServed),
    }
  }
  return slots
}

export const openPager = (pageCount: number, page: number): PagerState => ({
  pageCount,
  nearest: page,
  current: page,
  isCurrentServed: false,
})

/** The same object comes back when nothing has changed, so nothing is drawn anew. */
export function movePager(
  state: PagerState,
  event: 'approach' | 'arrive' | 'served',
  page: number,
): PagerState {
  switch (event) {
    case 'approach':
      return page === state.nearest ? state : { ...state, nearest: page }
    case 'arrive':
      return page === state.current ? state : openPager(state.pageCount, page)
    case 'served':
      return page !== state.current || state.isCurrentServed ? state : { ...state, isCurrentServed: true }
  }
}
