import type { RefObject } from 'react'
import type { PagerProps } from './pager.types'

/** A page counts as arrived if at most this fraction of it is outside the view. */
const ARRIVAL_TOLERANCE = 0.01
/** The pages count as at rest if they haven't moved for this long. */
const REST_DELAY_MS = 100

export type PagerHandlers = Pick<PagerProps, 'onApproach' | 'onArrive' | 'onMoving'>

/**
 * Calls the handlers of a pager when it is touched or scrolled. Position 1.5 is halfway between pages 1 and 2. When the
 * pages have stopped, `onRest` is called before `onMoving`.
 */
export function createPagerProgress(
  initialPage: number,
  handlers: RefObject<PagerHandlers>,
  onRest = () => {},
) {
  let position = initialPage
  let arrived = initialPage
  let approached = initialPage
  let isTouched = false
  let isMoving = false
  let restTimer: ReturnType<typeof setTimeout> | undefined

  const getNearest = () => Math.round(position)
  /** Whether this page fills the view. Without an argument: whether any page does. */
  const isAtPage = (page = getNearest()) => Math.abs(position - page) <= ARRIVAL_TOLERANCE

  function setMoving(isNowMoving: boolean) {
    if (isNowMoving === isMoving) return
    isMoving = isNowMoving
    if (!isMoving) onRest()
    handlers.current.onMoving(isMoving)
  }

  function updateMoving() {
    clearTimeout(restTimer)
    if (isTouched || !isAtPage()) setMoving(true)
    else if (isMoving) restTimer = setTimeout(() => setMoving(false), REST_DELAY_MS)
  }

  return {
    getNearest,
    isTouched: () => isTouched,
    isAtPage,
    move(newPosition: number, isJump = false) {
      position = newPosition
      updateMoving()
      const page = getNearest()
      // Call `onArrive` before `onApproach`, so that the new page's clip starts before other pages are updated.
      if (page !== arrived && isAtPage()) {
        arrived = page
        handlers.current.onArrive(page, isJump)
      }
      if (page !== approached) {
        approached = page
        handlers.current.onApproach(page)
      }
    },
    touch() {
      isTouched = true
      updateMoving()
    },
    release() {
      // A touch can end after `stop()`. The handlers must not be called any more then.
      if (!isTouched) return
      isTouched = false
      updateMoving()
    },
    /** Call when the pager is unmounted. */
    stop() {
      isTouched = false
      clearTimeout(restTimer)
    },
  }
}
