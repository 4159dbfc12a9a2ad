import { useRef } from 'react'
import { type LayoutChangeEvent, Platform } from 'react-native'
import { Gesture } from 'react-native-gesture-handler'
import { useAnimatedStyle, useSharedValue, withSpring, withTiming } from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'
import { useValueAsRef } from './useValueAsRef'

/** How far the panel may be pulled above its resting place. */
export const OVER_DRAG = 20
/** How far it must be pulled down for a release to close it. */
const CLOSE_THRESHOLD = 50
/** Time of the way out of view in ms. */
const AUTO_SPEED = 100
const BACKDROP_OPACITY = 0.6

type SheetMotionProps = {
  isLandscape: boolean
  disableGesture: boolean
  /** The panel came to rest after sliding in. */
  onOpened: () => void
  /** The finger let the panel go, and it stays. */
  onReleased: () => void
  /** The panel is out of view. */
  onGone: () => void
}

/** A mouse that pulled the panel by a button would press it on release; phones drop that press themselves. */
function dropClick() {
  if (Platform.OS !== 'web') return
  const drop = (event: Event) => event.stopPropagation()
  document.addEventListener('click', drop, true)
  setTimeout(() => document.removeEventListener('click', drop, true))
}

/** Moves a sheet through one opening; React draws nothing anew while it moves. */
export function useSheetMotion({ isLandscape, disableGesture, ...events }: SheetMotionProps) {
  const latest = useValueAsRef(events)
  const { onOpened, onReleased, onGone } = useRef({
    onOpened: () => latest.current.onOpened(),
    onReleased: () => latest.current.onReleased(),
    onGone: () => latest.current.onGone(),
  }).current

  /** How far the panel is pulled down from its resting place. */
  const offset = useSharedValue(0)
  /** How much of the way in is still ahead: 1 is out of view, 0 at rest. */
  const entrance = useSharedValue(1)
  /** Where the finger came down, and how far it went before the panel followed. */
  const touchdown = useSharedValue(0)
  const headStart = useSharedValue(0)
  const height = useSharedValue(0)
  const width = useSharedValue(0)

  function onLayout({ nativeEvent: { layout } }: LayoutChangeEvent) {
    // A browser measures 0 while another screen hides this one. That is no new opening.
    if (layout.height === 0) return
    const isFirst = height.value === 0
    height.value = layout.height
    width.value = layout.width
    if (!isFirst) return
    entrance.value = withSpring(0, { mass: 5, damping: 100 }, (isAtRest) => {
      if (isAtRest) scheduleOnRN(onOpened)
    })
  }

  const gesture = Gesture.Pan()
    .enabled(!disableGesture)
    // Sideways belongs to what the sheet holds.
    .activeOffsetY([-10, 10])
    .failOffsetX([-20, 20])
    .onBegin(({ absoluteY }) => {
      touchdown.value = absoluteY
    })
    .onStart(({ absoluteY }) => {
      headStart.value = absoluteY - touchdown.value
    })
    .onChange(({ changeY }) => {
      const shift = changeY + offset.value
      offset.value = shift > 0 ? shift : withSpring(Math.max(shift, -OVER_DRAG))
    })
    .onEnd(() => {
      scheduleOnRN(dropClick)
      if (offset.value + headStart.value < CLOSE_THRESHOLD) {
        offset.value = withSpring(0)
        scheduleOnRN(onReleased)
      } else {
        offset.value = withTiming(height.value, { duration: AUTO_SPEED }, () => scheduleOnRN(onGone))
      }
    })

  const panelStyle = useAnimatedStyle(() => {
    const isMeasured = height.value > 0
    // The spring may swing past its rest, but no further than the panel reaches below the screen.
    const wayIn = isLandscape
      ? { translateX: Math.max(entrance.value, 0) * width.value }
      : { translateY: Math.max(entrance.value * height.value, -OVER_DRAG) }
    return { opacity: isMeasured ? 1 : 0, transform: [wayIn, { translateY: offset.value }] }
  })

  const backdropStyle = useAnimatedStyle(() => {
    const pulled = height.value > 0 ? offset.value / height.value : 0
    return { opacity: BACKDROP_OPACITY * (1 - Math.min(Math.max(pulled, entrance.value, 0), 1)) }
  })

  return {
    gesture,
    panelStyle,
    backdropStyle,
    onLayout,
    isPulled: () => offset.value >= 1,
    slideOut: () => {
      entrance.value = withTiming(1, { duration: AUTO_SPEED }, () => scheduleOnRN(onGone))
    },
  }
}
