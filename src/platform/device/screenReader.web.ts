import { useSyncExternalStore } from 'react'

// Browsers don't reveal whether a screen reader is active. So the web app behaves as if one were active while the
// viewer navigates by keyboard.
let isKeyboard = false
const listeners = new Set<() => void>()

function setIsKeyboard(isNowKeyboard: boolean) {
  if (isNowKeyboard === isKeyboard) return
  isKeyboard = isNowKeyboard
  for (const listener of [...listeners]) listener()
}
document.addEventListener('keydown', ({ key }) => key === 'Tab' && setIsKeyboard(true), true)
document.addEventListener('pointerdown', () => setIsKeyboard(false), true)

function subscribe(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

export const isKeyboardInUse = () => isKeyboard

export const useIsScreenReaderActive = () => useSyncExternalStore(subscribe, isKeyboardInUse)

/**
 * Creates the hidden element for announcements. Screen readers only announce changes in an element that already exists.
 */
function createLiveRegion() {
  const region = document.createElement('div')
  region.role = 'status'
  region.style.cssText =
    'position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%)'
  document.body.append(region)
  return region
}
let liveRegion: HTMLElement | undefined

export function announce(text: string) {
  liveRegion ??= createLiveRegion()
  liveRegion.textContent = ''
  setTimeout(() => liveRegion?.append(text), 100)
}
