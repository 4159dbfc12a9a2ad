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
  let pressX: number | undefined
  /** The row's scroll position when the drag began. */
  let startLeft = 0
  let last = { x: 0, time: 0 }
  let speed = 0
  let hasMoved = false

  function onPress({ pointerType, button, clientX: x, timeStamp: time }: PointerEvent) {
    hasMoved = false
    pressX = pointerType === 'mouse' && button === 0 ? x : undefined
    if (pressX === undefined) return
    last = { x, time }
    // Stops the row if it is still gliding.
    row.scrollBy(0, 0)
  }

  function onMove({ pointerId, buttons, clientX: x, timeStamp: time }: PointerEvent) {
    // The row receives no `pointerup` if the left button is released outside it or while another one is pressed.
    if (!(buttons & 1)) pressX = undefined
    if (pressX === undefined) return
    speed = (last.x - x) / Math.max(time - last.time, 1)
    last = { x, time }
    if (!hasMoved && Math.abs(x - pressX) > CLICK_TOLERANCE) {
      hasMoved = true
      startLeft = row.scrollLeft
      row.setPointerCapture(pointerId)
    }
    if (hasMoved) row.scrollLeft = startLeft + pressX - x
  }

  function onRelease({ timeStamp }: PointerEvent) {
    const wasFlung = pressX !== undefined && hasMoved && timeStamp - last.time < 50
    pressX = undefined
    if (wasFlung) row.scrollBy({ left: speed * GLIDE_MS, behavior: 'smooth' })
  }

  // Suppress the click at the end of a drag, because it would open a series. Clicks by keyboard have a `detail` of 0,
  // and are never suppressed.
  const onClick = (event: MouseEvent) => hasMoved && event.detail > 0 && event.stopPropagation()

  row.addEventListener('pointerdown', onPress, { signal })
  row.addEventListener('pointermove', onMove, { signal })
  row.addEventListener('pointerup', onRelease, { signal })
  row.addEventListener('click', onClick, { signal, capture: true })
  return () => controller.abort()
}
