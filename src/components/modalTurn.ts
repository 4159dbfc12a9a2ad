import { useLayoutEffect, useState, useSyncExternalStore } from 'react'
import { Platform } from 'react-native'

/** In ms, that one needs to slide away. */
const WAY_OUT = 600

/** Who stands over the app, and behind them who waits for it. */
let queue: object[] = []
const watchers = new Set<() => void>()

function setQueue(next: object[]) {
  queue = next
  for (const watcher of watchers) watcher()
}

function subscribe(watcher: () => void) {
  watchers.add(watcher)
  return () => void watchers.delete(watcher)
}

function useTicket({ isWanted, isScreen }: { isWanted: boolean; isScreen: boolean }) {
  const [ticket, setTicket] = useState<object>()
  // At once: a phone that hears of both together lets a `Modal` go before it opens the screen.
  useLayoutEffect(() => {
    if (!isWanted) return
    const own = {}
    setTicket(own)
    setQueue(isScreen ? [own, ...queue] : [...queue, own])
    return () => {
      setTicket(undefined)
      setTimeout(() => setQueue(queue.filter((other) => other !== own)), WAY_OUT)
    }
  }, [isWanted, isScreen])
  return ticket
}

/** Stands for a screen that is presented as a modal, which waits for nobody; for the layout of a stack's screens. */
export function ModalScreenMark() {
  useTicket({ isWanted: true, isScreen: true })
  return null
}

/**
 * Whether a `Modal` over the whole app may be there now. iOS refuses to open one beside another or a modal screen, and
 * takes away whichever stands there when a modal screen opens; nobody is told of either. So each waits for its turn, steps
 * aside for screens, and comes back after them. The system's own dialogs have windows of their own.
 */
export function useModalTurn(isWanted: boolean) {
  const ticket = useTicket({ isWanted, isScreen: false })
  const isFirst = useSyncExternalStore(
    subscribe,
    () => Platform.OS !== 'ios' || (ticket !== undefined && queue[0] === ticket),
  )
  return isWanted && isFirst
}
