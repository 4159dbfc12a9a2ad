import { useEffect, useState, useSyncExternalStore } from 'react'
import { Platform } from 'react-native'

/** In ms, that one needs to slide away. */
const WAY_OUT = 600

let openModals = 0
const watchers = new Set<() => void>()

function count(change: number) {
  openModals += change
  for (const watcher of watchers) watcher()
}

function subscribe(watcher: () => void) {
  watchers.add(watcher)
  return () => void watchers.delete(watcher)
}

function useCount(isOpen: boolean) {
  useEffect(() => {
    if (!isOpen) return
    count(1)
    return () => void setTimeout(count, WAY_OUT, -1)
  }, [isOpen])
}

/** Counts a screen that is presented as a modal; for the layout of a stack's screens. */
export function ModalScreenMark() {
  useCount(true)
  return null
}

/**
 * Whether a `Modal` over the whole app may be there now. iOS refuses to open a second modal beside another one or a modal
 * screen, and tells nobody: it waits until that has gone. One that is open stays.
 */
export function useModalTurn(isWanted: boolean) {
  const isFree = useSyncExternalStore(subscribe, () => Platform.OS !== 'ios' || openModals === 0)
  const [isOpen, setIsOpen] = useState(false)
  const isNowOpen = isWanted && (isOpen || isFree)
  if (isNowOpen !== isOpen) setIsOpen(isNowOpen)
  useCount(isNowOpen)
  return isNowOpen
}
