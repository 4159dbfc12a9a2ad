import { useFocusEffect } from 'expo-router'
import { type ReactElement, useCallback, useEffect, useState } from 'react'
import { type GestureResponderEvent, StyleSheet, View, type ViewStyle } from 'react-native'

/** The second tap of a double tap follows within this time. */
const DOUBLE_TAP_MS = 500
/** A touch that moves further than this is a swipe, not a tap. */
const MAX_TAP_MOVEMENT = 10

let lastTap = { at: Number.NEGATIVE_INFINITY, x: 0, y: 0 }
let handleNextTouch = () => {}

/** Calls the callback once, when the viewer next touches the app. */
export function onNextTouch(callback: () => void) {
  handleNextTouch = callback
}

/** Props for the app's root view. They store the time and position of the last tap, without handling the touch. */
export const tapTracker = {
  onStartShouldSetResponderCapture({ nativeEvent }: GestureResponderEvent) {
    lastTap = { at: performance.now(), x: nativeEvent.pageX, y: nativeEvent.pageY }
    const handle = handleNextTouch
    handleNextTouch = () => {}
    handle()
    return false
  },
  onMoveShouldSetResponderCapture({ nativeEvent }: GestureResponderEvent) {
    const distance = Math.hypot(nativeEvent.pageX - lastTap.x, nativeEvent.pageY - lastTap.y)
    if (distance > MAX_TAP_MOVEMENT) lastTap.at = Number.NEGATIVE_INFINITY
    return false
  },
}

const getTimeLeft = () => lastTap.at + DOUBLE_TAP_MS - performance.now()

/**
 * Blocks touches on its parent for a moment if a tap has just opened or uncovered the parent. Otherwise the second tap
 * of a double tap could press a button that has just appeared.
 */
export function TouchShield() {
  const [isActive, setIsActive] = useState(() => getTimeLeft() > 0)

  useEffect(() => {
    if (!isActive) return
    const timer = setTimeout(() => setIsActive(false), getTimeLeft())
    return () => clearTimeout(timer)
  }, [isActive])

  return isActive && <View testID="touch-shield" style={styles.shield} />
}

/** A `screenLayout` for stacks. It adds a `TouchShield` to a screen each time the screen gains focus. */
export const shieldedScreen = ({ children }: { children: ReactElement }) => (
  <>
    {children}
    <ScreenShield />
  </>
)

function ScreenShield() {
  const [focusCount, setFocusCount] = useState(0)
  useFocusEffect(useCallback(() => setFocusCount((count) => count + 1), []))
  return <TouchShield key={focusCount} />
}

const styles = StyleSheet.create({
  shield: {
    ...StyleSheet.absoluteFill,
    // Keeps browsers from navigating back when the viewer swipes sideways.
    ...({ touchAction: 'none' } as ViewStyle),
    // Nearly invisible. Without a background colour, Android would pass gestures through this view.
    backgroundColor: 'rgba(0, 0, 0, 0.004)',
  },
})
