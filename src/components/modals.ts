import { useLayoutEffect, useState, useSyncExternalStore } from 'react'
import { Platform } from 'react-native'

/** The time that a `Modal` or a modal screen needs to slide out. */
const EXIT_MS = 600

/** The modals of iOS: the first one may be open, the others wait. */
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

/** Called when a modal opens or closes. */
export function onModalsChange(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

export const isAppCovered = () => openCovers > 0

/** Registers something that is shown on top of the whole app. Clips pause, and resume when it has closed. */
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
  // In a layout effect, so that iOS closes an open `Modal` in the same update that presents the screen.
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

/** Render it in a screen that is presented as a modal. Such screens never wait. */
export function ModalScreenMark() {
  useTicket({ isWanted: true, isScreen: true })
  return null
}

/**
 * Whether a `Modal` on top of the whole app may be open now. iOS silently drops a `Modal` that opens beside another one
 * or beside a modal screen, and closes the open one when a modal screen opens. So each waits for its turn, closes for
 * modal screens, and reopens after them. The dialogs of the system have their own windows and need no turn.
 */
export function useModalTurn(isWanted: boolean) {
  const ticket = useTicket({ isWanted, isScreen: false })
  const isFirst = useSyncExternalStore(
    onModalsChange,
    () => Platform.OS !== 'ios' || (ticket !== undefined && queue[0] === ticket),
  )
  return isWanted && isFirst
}
