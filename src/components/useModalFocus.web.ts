import { type RefObject, useEffect } from 'react'
import type { View } from 'react-native'
import { useValueAsRef } from './useValueAsRef'

type ModalFocus = { isActive: boolean; onEscape: () => void }

/** The modals that are open. The last one is on top. */
const frames: HTMLElement[] = []

const focusable = 'a[href], button, input, select, textarea, [tabindex]'

/**
 * Keeps the keyboard focus within a modal, reports the Escape key, and restores the focus when the modal closes. The
 * modal's heading becomes its accessible name.
 */
export function useModalFocus(ref: RefObject<View | null>, { isActive, onEscape }: ModalFocus) {
  const handleEscape = useValueAsRef(onEscape)

  useEffect(() => {
    const frame = ref.current as unknown as HTMLElement | null
    const heading = frame?.querySelector('h1, [role="heading"]')
    if (heading) frame?.setAttribute('aria-label', heading.textContent)
  })

  useEffect(() => {
    const frame = ref.current as unknown as HTMLElement | null
    if (!isActive || !frame) return
    const opener = document.activeElement
    frames.push(frame)
    frame.tabIndex = -1
    frame.style.outline = 'none'
    if (!frame.contains(opener)) frame.focus({ preventScroll: true })

    function onKeyDown(event: KeyboardEvent) {
      const focused = document.activeElement
      const isHere = frames.at(-1) === frame && (focused === document.body || frame?.contains(focused))
      if (!isHere) return
      if (event.key === 'Escape') handleEscape.current()
      if (event.key === 'Tab') wrapAround(event, frame as HTMLElement)
    }
    document.addEventListener('keydown', onKeyDown)
    return () => {
      document.removeEventListener('keydown', onKeyDown)
      frames.splice(frames.indexOf(frame), 1)
      const hasFocus = frame.contains(document.activeElement) || document.activeElement === document.body
      if (hasFocus && opener instanceof HTMLElement) opener.focus({ preventScroll: true })
    }
  }, [ref, isActive, handleEscape])
}

function wrapAround(event: KeyboardEvent, frame: HTMLElement) {
  const stops = [...frame.querySelectorAll<HTMLElement>(focusable)].filter(
    (element) => element.tabIndex >= 0 && !element.matches(':disabled'),
  )
  const focused = document.activeElement
  const isAtEdge = event.shiftKey
    ? focused === stops[0] || focused === frame
    : focused === stops.at(-1) || !frame.contains(focused)
  if (!isAtEdge && stops.length > 0) return
  event.preventDefault()
  const next = event.shiftKey ? stops.at(-1) : stops[0]
  next?.focus()
}
