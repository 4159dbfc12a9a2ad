import { useSyncExternalStore } from 'react'
import { AccessibilityInfo } from 'react-native'

let isOn = false

function subscribe(listener: () => void) {
  const update = (isNowOn: boolean) => {
    isOn = isNowOn
    listener()
  }
  AccessibilityInfo.isScreenReaderEnabled().then(update, () => {})
  const subscription = AccessibilityInfo.addEventListener('screenReaderChanged', update)
  return () => subscription.remove()
}

/** A screen reader runs: what goes away by itself, or moves, couldn't be found. */
export const useIsAssisted = () => useSyncExternalStore(subscribe, () => isOn)

/** Says what comes into view unasked. */
export const announce = (text: string) => AccessibilityInfo.announceForAccessibility(text)
