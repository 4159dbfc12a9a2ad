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

/** If true, don't move or hide anything automatically: a viewer with a screen reader couldn't find it again. */
export const useIsScreenReaderActive = () => useSyncExternalStore(subscribe, () => isActive)

/** Makes the screen reader read a text. Use it for texts that appear without an action by the viewer. */
export const announce = (text: string) => AccessibilityInfo.announceForAccessibility(text)
