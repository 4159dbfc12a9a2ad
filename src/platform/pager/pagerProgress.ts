import type { RefObject } from 'react'
import type { PagerProps } from './pager.types'

/** A page has arrived when no more than this part of it is missing. */
const MISSING_PART = 0.01
/** In ms without a sign of movement, until the pages count as resting. */
const REST = 100

type Handlers = Pick<PagerProps, 'onApproach' | 'onArrive' | 'onMoving'>

/** Tells from the fingers and the scrolled distance, counted in pages, where the list stands. */
export function createPagerProgress(initialPage: number, handlers: RefObject<Handlers>) {
  let nearest = initialPage
  let arrived = initialPage
  let distance = initialPage
  let isTouched = false
  let isMoving = false
  let rest: ReturnType<typeof setTimeout> | undefined

  function setMoving(isNowMoving: boolean) {
    if (isNowMoving === isMoving) return
    isMoving = isNowMoving
    handlers.current.onMoving(isMoving)
  }

  function look() {
    clearTimeout(rest)
    if (isTouched || Math.abs(distance - Math.round(distance)) > MISSING_PART) setMoving(true)
    else if (isMoving) rest = setTimeout(() => setMoving(false), REST)
  }

  return {
    /** The page that fills the view, or did so last. */
    getPage: () => arrived,
    isMoving: () => isMoving,
    move(newDistance: number) {
      distance = newDistance
      look()
      const page = Math.round(distance)
      // The new page starts before its neighbours are arranged anew.
      if (page !== arrived && Math.abs(distance - page) <= MISSING_PART) {
        arrived = page
        handlers.current.onArrive(page)
      }
      if (page !== nearest) {
        nearest = page
        handlers.current.onApproach(page)
      }
    },
    touch(isNowTouched: boolean) {
      isTouched = isNowTouched
      look()
    },
    stop: () => clearTimeout(rest),
  }
}
