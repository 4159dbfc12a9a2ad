import { useSyncExternalStore } from 'react'
import { AccessibilityInfo } from 'react-native'

let isActive = false

function subscribe(listener: () => void) {
  const update = (isEnabled: boolean) => {
    isActive = isEnabled
    listener()
  }
  AccessibilityInfo.isScreenReaderEnabled().then(update, () => {})
  const subscription = AccessibilityInfo.addEventListener('screenReaderChanged', update)
  return () => subscription.remove()
}

/** While a screen reader is active, nothing may move or disappear by itself: the viewer couldn't find it again. */
export const useIsScreenReaderActive = () => useSyncExternalStore(subscribe, () => isActive)

/** Reads a text aloud that has appeared without an action of the viewer. */
export const announce = (text: string) => AccessibilityInfo.announceForAccessibility(text)
