import { useSyncExternalStore } from 'react'

// A browser doesn't tell of screen readers. Whoever goes by the keyboard needs the same.
let isOn = false
const listeners = new Set<() => void>()

function set(isNowOn: boolean) {
  if (isNowOn === isOn) return
  isOn = isNowOn
  for (const listener of [...listeners]) listener()
}
document.addEventListener('keydown', ({ key }) => key === 'Tab' && set(true), true)
document.addEventListener('pointerdown', () => set(false), true)

function subscribe(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

export const isAssisted = () => isOn

export const useIsAssisted = () => useSyncExternalStore(subscribe, isAssisted)

/** Browsers read out what changes in an element that they know already. */
function createSpeaker() {
  const speaker = document.createElement('div')
  speaker.role = 'status'
  speaker.style.cssText =
    'position: absolute; width: 1px; height: 1px; overflow: hidden; clip-path: inset(50%)'
  document.body.append(speaker)
  return speaker
}
let speaker: HTMLElement | undefined

export function announce(text: string) {
  speaker ??= createSpeaker()
  speaker.textContent = ''
  setTimeout(() => speaker?.append(text), 100)
}
