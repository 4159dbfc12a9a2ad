import { type RefCallback, useCallback } from 'react'
import type { FlatList } from 'react-native'

/** Distance in pixels up to which a mouse press still counts as a click. Beyond that, it is a drag. */
const CLICK_TOLERANCE = 5
/** After a fling, the row scrolls as far as it would move in this time at its last speed. */
const GLIDE_MS = 250

/** Lets the viewer scroll a row by dragging it with the mouse. Browsers only support that for touch. */
export const useDragToScroll = (): RefCallback<FlatList> | undefined =>
  useCallback((list: FlatList | null) => {
    const row: HTMLElement | undefined = list?.getScrollableNode()
    if (row) return followMouse(row)
  }, [])

function followMouse(row: HTMLElement) {
  const controller = new AbortController()
  const { signal } = controller
  /** Where the viewer has pressed the mouse button. Undefined while it isn't pressed. */
  let press: { x: number; scrollLeft: number } | undefined
  let last = { x: 0, time: 0 }
  let speed = 0
  let hasMoved = false

  function onPress({ pointerType, button, clientX: x }: PointerEvent) {
    hasMoved = false
    press = pointerType === 'mouse' && button === 0 ? { x, scrollLeft: row.scrollLeft } : undefined
  }

  function onMove({ pointerId, buttons, clientX: x, timeStamp: time }: PointerEvent) {
    // The row receives no event when the button is released outside it.
    if (buttons === 0) press = undefined
    if (!press) return
    if (!hasMoved && Math.abs(x - press.x) > CLICK_TOLERANCE) {
      hasMoved = true
      row.setPointerCapture(pointerId)
    }
    if (!hasMoved) return
    row.scrollLeft = press.scrollLeft + press.x - x
    speed = (last.x - x) / Math.max(time - last.time, 1)
    last = { x, time }
  }

  function onRelease({ timeStamp }: PointerEvent) {
    const wasFlung = press && hasMoved && timeStamp - last.time < 50
    press = undefined
    if (wasFlung) row.scrollBy({ left: speed * GLIDE_MS, behavior: 'smooth' })
  }

  // Suppress the click at the end of a drag, because it would open a series. Clicks by keyboard have a `detail` of 0,
  // and are never suppressed.
  const onClick = (event: MouseEvent) => hasMoved && event.detail > 0 && event.stopPropagation()

  row.addEventListener('pointerdown', onPress, { signal })
  row.addEventListener('pointermove', onMove, { signal })
  row.addEventListener('pointerup', onRelease, { signal })
  row.addEventListener('pointercancel', onRelease, { signal })
  row.addEventListener('click', onClick, { signal, capture: true })
  return () => controller.abort()
}
