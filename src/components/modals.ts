import { useLayoutEffect, useState, useSyncExternalStore } from 'react'
import { Platform } from 'react-native'

/**
 * To show a `Modal` on top of the whole app, open it with `<Modal visible={useAppModal(isWanted)}>`. Screens that are
 * presented as modals don't need this hook, because `RootStack` renders a `ModalScreenMark` in them.
 */

/** The time that a `Modal` or a modal screen needs to slide out. */
const EXIT_MS = 600

/** All modals and modal screens that want to be open. On iOS only the first one may be open, and the others wait. */
let queue: object[] = []
let openCovers = 0
const listeners = new Set<() => void>()

function notify() {
  for (const listener of listeners) listener()
}

function setQueue(next: object[]) {
  queue = next
  notify()
}

/** Calls the listener when a modal opens or closes. Returns a function that unsubscribes. */
export function onModalsChange(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

export const isAppCovered = () => openCovers > 0

/** Pauses clips as long as `isShown` is true. For content that covers the whole app but isn't in a `Modal`. */
export function useAppCover(isShown: boolean) {
  useLayoutEffect(() => {
    if (!isShown) return
    openCovers++
    notify()
    return () => {
      openCovers--
      notify()
    }
  }, [isShown])
}

function useTicket({ isWanted, isScreen }: { isWanted: boolean; isScreen: boolean }) {
  const [ticket, setTicket] = useState<object>()
  // This must be a layout effect, so that an open `Modal` closes in the same update in which iOS presents a modal
  // screen.
  useLayoutEffect(() => {
    if (!isWanted) return
    const own = {}
    setTicket(own)
    setQueue(isScreen ? [own, ...queue] : [...queue, own])
    return () => {
      setTicket(undefined)
      setTimeout(() => setQueue(queue.filter((other) => other !== own)), EXIT_MS)
    }
  }, [isWanted, isScreen])
  return ticket
}

/** Rendered in each modal screen. Keeps all `Modal`s closed while the screen is shown: see `useAppModal`. */
export function ModalScreenMark() {
  useTicket({ isWanted: true, isScreen: true })
  return null
}

/**
 * Returns whether a `Modal` on top of the whole app may be open now. Clips pause while it is open, unless `pausesClips`
 * is false.
 */
export function useAppModal(isWanted: boolean, { pausesClips = true } = {}) {
  const ticket = useTicket({ isWanted, isScreen: false })
  // iOS silently drops a second `Modal`, and closes the open one when a modal screen opens. So each `Modal` waits there
  // until it is the first in the queue.
  const isFirst = useSyncExternalStore(
    onModalsChange,
    () => Platform.OS !== 'ios' || (ticket !== undefined && queue[0] === ticket),
  )
  const isOpen = isWanted && isFirst
  useAppCover(isOpen && pausesClips)
  return isOpen
}
