import { useFocusEffect } from 'expo-router'
import { type ReactElement, useCallback, useEffect, useState } from 'react'
import { type GestureResponderEvent, StyleSheet, View, type ViewStyle } from 'react-native'

/** A second tap that comes this soon after the first was meant for what had been there. */
const HASTE = 500
/** A finger that moves further swipes. */
const TAP_SIZE = 10

let lastTap = { at: Number.NEGATIVE_INFINITY, x: 0, y: 0 }
let handleNextTouch = () => {}

/** Called once, when the app is touched again: nothing lies over it by then. */
export function onNextTouch(callback: () => void) {
  handleNextTouch = callback
}

/** For the root of the app, which is asked about every touch: takes none, but remembers the last tap. */
export const tapWatch = {
  onStartShouldSetResponderCapture({ nativeEvent }: GestureResponderEvent) {
    lastTap = { at: performance.now(), x: nativeEvent.pageX, y: nativeEvent.pageY }
    const handle = handleNextTouch
    handleNextTouch = () => {}
    handle()
    return false
  },
  onMoveShouldSetResponderCapture({ nativeEvent }: GestureResponderEvent) {
    const way = Math.hypot(nativeEvent.pageX - lastTap.x, nativeEvent.pageY - lastTap.y)
    if (way > TAP_SIZE) lastTap.at = Number.NEGATIVE_INFINITY
    return false
  },
}

const getTimeLeft = () => lastTap.at + HASTE - performance.now()

/** Covers its parent, which a tap may just have brought or bared, until a second one can only be meant for it. */
export function TouchShield() {
  const [isUp, setIsUp] = useState(() => getTimeLeft() > 0)

  useEffect(() => {
    if (!isUp) return
    const timer = setTimeout(() => setIsUp(false), getTimeLeft())
    return () => clearTimeout(timer)
  }, [isUp])

  return isUp && <View testID="touch-shield" style={styles.shield} />
}

/** The layout of a stack's screens, which are shielded each time that they come into view. */
export const shieldedScreen = ({ children }: { children: ReactElement }) => (
  <>
    {children}
    <ScreenShield />
  </>
)

function ScreenShield() {
  const [visit, setVisit] = useState(0)
  useFocusEffect(useCallback(() => setVisit((last) => last + 1), []))
  return <TouchShield key={visit} />
}

const styles = StyleSheet.create({
  shield: {
    ...StyleSheet.absoluteFill,
    // A browser would take a drag for the way back.
    ...({ touchAction: 'none' } as ViewStyle),
    // Unseen; without any colour Android would let gestures through.
    backgroundColor: 'rgba(0, 0, 0, 0.004)',
  },
})
