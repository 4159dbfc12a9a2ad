import type { KeyboardEvent } from 'react'
import type { PageScroller } from './pageScroller'
import { createWheelGestures } from './wheelGestures'

// Each wheel gesture and key press turns one page. By default browsers scroll as far as the wheel turns, which isn't far
// enough to reach the next page in a tall window, and ignore keys that are pressed while the pages scroll.

const keyDirections: Record<string, number> = { ArrowDown: 1, PageDown: 1, ArrowUp: -1, PageUp: -1 }

export function turnByKey(scroller: PageScroller, event: KeyboardEvent) {
  const direction = keyDirections[event.key]
  if (!direction || event.defaultPrevented || scrollsElsewhere(event, direction)) return
  event.preventDefault()
  // A key that is held down turns the next page when the last one has arrived.
  if (!event.repeat || scroller.isAtTarget) scroller.turn(direction)
}

/** Returns a function that removes the listener. */
export function turnByWheel(scroller: PageScroller, viewport: HTMLElement) {
  const isNewGesture = createWheelGestures()
  function handleWheel(event: WheelEvent) {
    const { deltaX, deltaY, ctrlKey, timeStamp } = event
    // Let the browser handle sideways gestures, which navigate back, and gestures with the Ctrl key, which zoom.
    if (ctrlKey || Math.abs(deltaX) >= Math.abs(deltaY)) return
    const isNew = isNewGesture({ distancePx: deltaY, timeMs: timeStamp })
    if (scrollsElsewhere(event, deltaY)) return
    event.preventDefault()
    if (isNew) scroller.turn(Math.sign(deltaY))
  }
  // React's `onWheel` can't prevent the default.
  viewport.addEventListener('wheel', handleWheel, { passive: false })
  return () => viewport.removeEventListener('wheel', handleWheel)
}

/** Whether an event belongs to a modal, or to a part of a page that can scroll further, such as a long summary. */
function scrollsElsewhere({ target, currentTarget }: Partial<Event>, direction: number) {
  for (let element = target as Element | null; element !== currentTarget; element = element.parentElement) {
    if (!element) return true
    const { scrollTop, scrollHeight, clientHeight } = element
    const remaining = direction > 0 ? scrollHeight - clientHeight - scrollTop : scrollTop
    if (remaining >= 1 && /auto|scroll/.test(getComputedStyle(element).overflowY)) return true
  }
  return false
}
