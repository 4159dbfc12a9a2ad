import type { Place } from './clipState'

/** The page before, the page in view and the page after have a player each; so swipes never wait for one. */
const SLOT_COUNT = 3

export interface PagerState {
  pageCount: number
  /** Covers most of the view; changes half-way through a swipe. */
  nearest: number
  /** Fills the view, or did so last: its clip is the one that plays. */
  current: number
  /** A finger lies on the pages, or they move. */
  isMoving: boolean
  /** The current clip has enough ahead, or will never move: its neighbours may use the line. */
  isCurrentServed: boolean
}

export interface SlotPlan {
  page: number
  place: Place
  /** Else the page shows its poster alone. */
  mayLoad: boolean
}

/** What each player holds. A page always has the player of its number modulo three. */
export function arrangeSlots(state: PagerState): SlotPlan[] {
  const { pageCount, nearest, current, isMoving, isCurrentServed } = state
  const first = Math.max(0, Math.min(nearest - 1, pageCount - SLOT_COUNT))
  const slots: SlotPlan[] = []
  for (let page = first; page < Math.min(first + SLOT_COUNT, pageCount); page++) {
    const place =
      page === current ? (isMoving ? 'leaving' : 'in view') : page === nearest ? 'arriving' : 'away'
    const mayLoad = place !== 'away' || (isCurrentServed && Math.abs(page - current) === 1)
    slots[page % SLOT_COUNT] = { page, place, mayLoad }
  }
  return slots
}

export const openPager = (pageCount: number, page: number): PagerState => ({
  pageCount,
  nearest: page,
  current: page,
  isMoving: false,
  isCurrentServed: false,
})

export type PagerEvent =
  { type: 'approach' | 'arrive' | 'served'; page: number } | { type: 'moving'; isMoving: boolean }

/** The same object comes back when nothing has changed, so nothing is done anew. */
export function movePager(state: PagerState, event: PagerEvent): PagerState {
  const { current, nearest, isMoving, isCurrentServed } = state
  switch (event.type) {
    case 'approach':
      return event.page === nearest ? state : { ...state, nearest: event.page }
    case 'arrive':
      return event.page === current ? state : { ...openPager(state.pageCount, event.page), isMoving }
    case 'served':
      return event.page !== current || isCurrentServed ? state : { ...state, isCurrentServed: true }
    case 'moving':
      return event.isMoving === isMoving ? state : { ...state, isMoving: event.isMoving }
  }
}
