import { useKeyboardHeight } from '@/components/window'
import { isAndroid } from '@/state/platformFacts'

const KEYBOARD_GAP = 10

/**
 * Returns the distance by which a sheet must move up to make room for the keyboard. iOS reports the keyboard's height
 * before showing it, Android only afterwards.
 */
export function useKeyboardLift() {
  const shownHeight = useKeyboardHeight()
  const announcedHeight = useKeyboardHeight('Will')
  const isShown = shownHeight > 0
  return { isShown, lift: isAndroid && isShown ? shownHeight + KEYBOARD_GAP : announcedHeight }
}
