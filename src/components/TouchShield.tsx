import { useFocusEffect } from 'expo-router'
import { type ReactElement, useCallback, useEffect, useState } from 'react'
import { type GestureResponderEvent, StyleSheet, View, type ViewStyle } from 'react-native'

/** A second tap this soon after the first was meant for the content that was visible before. */
const DOUBLE_TAP_MS = 500
/** A touch that moves further is a swipe. */
const MAX_TAP_MOVEMENT = 10

let lastTap = { at: Number.NEGATIVE_INFINITY, x: 0, y: 0 }
let handleNextTouch = () => {}

/** Calls back once, at the next touch of the app. Touches of native screens on top of it don't count. */
export function onNextTouch(callback: () => void) {
  handleNextTouch = callback
}

/** Props for the app's root view. They remember the last tap, and leave all touches to the views below. */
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

/** Blocks touches of its parent if a tap has just opened or uncovered it, so that a double tap has no second effect. */
export function TouchShield() {
  const [isActive, setIsActive] = useState(() => getTimeLeft() > 0)

  useEffect(() => {
    if (!isActive) return
    const timer = setTimeout(() => setIsActive(false), getTimeLeft())
    return () => clearTimeout(timer)
  }, [isActive])

  return isActive && <View testID="touch-shield" style={styles.shield} />
}

/** A `screenLayout` for stacks. It shields a screen each time it gains focus. */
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
    // Otherwise browsers could navigate back when the viewer drags sideways.
    ...({ touchAction: 'none' } as ViewStyle),
    // Invisible, but Android passes gestures through views without a color.
    backgroundColor: 'rgba(0, 0, 0, 0.004)',
  },
})
