import { useRef } from 'react'
import { type LayoutChangeEvent, Platform } from 'react-native'
import { Gesture } from 'react-native-gesture-handler'
import { useAnimatedStyle, useSharedValue, withSpring, withTiming } from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'
import { useValueAsRef } from './useValueAsRef'

/** How far the panel can be dragged above its resting position. */
export const OVER_DRAG = 20
/** If the viewer releases the panel after dragging it down at least this far, it closes. */
const CLOSE_THRESHOLD = 50
/** How long the panel takes to slide out of view, in ms. */
const AUTO_SPEED = 100
const BACKDROP_OPACITY = 0.6

type SheetMotionProps = {
  isLandscape: boolean
  disableGesture: boolean
  /** Called when the panel has slid in. */
  onOpened: () => void
  /** Called when a drag has ended and the panel stays open. */
  onReleased: () => void
  /** Called when the panel has slid out. */
  onGone: () => void
}

/** Suppresses the click that browsers send at the end of a mouse drag that has started on a button. */
function suppressClick() {
  if (Platform.OS !== 'web') return
  const stop = (event: Event) => event.stopPropagation()
  document.addEventListener('click', stop, true)
  setTimeout(() => document.removeEventListener('click', stop, true))
}

/** Animates a sheet while it opens, is dragged and closes. The sheet doesn't render again while it moves. */
export function useSheetMotion({ isLandscape, disableGesture, ...events }: SheetMotionProps) {
  const latest = useValueAsRef(events)
  const { onOpened, onReleased, onGone } = useRef({
    onOpened: () => latest.current.onOpened(),
    onReleased: () => latest.current.onReleased(),
    onGone: () => latest.current.onGone(),
  }).current

  /** How far the panel is dragged down from its resting position. */
  const offset = useSharedValue(0)
  /** Position of the slide animation: 1 is out of view, 0 is the resting position. */
  const entrance = useSharedValue(1)
  const touchStart = useSharedValue(0)
  /** How far the finger had already moved when the touch was recognised as a drag. */
  const recognitionDistance = useSharedValue(0)
  const height = useSharedValue(0)
  const width = useSharedValue(0)

  function onLayout({ nativeEvent: { layout } }: LayoutChangeEvent) {
    // Browsers report the height 0 while another screen hides this one. Ignore it, or the sheet would slide in again
    // later.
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
    // Leave horizontal drags to the sheet's content.
    .activeOffsetY([-10, 10])
    .failOffsetX([-20, 20])
    .onBegin(({ absoluteY }) => {
      touchStart.value = absoluteY
    })
    .onStart(({ absoluteY }) => {
      recognitionDistance.value = absoluteY - touchStart.value
    })
    .onChange(({ changeY }) => {
      const shift = changeY + offset.value
      offset.value = shift > 0 ? shift : withSpring(Math.max(shift, -OVER_DRAG))
    })
    .onEnd(() => {
      scheduleOnRN(suppressClick)
      if (offset.value + recognitionDistance.value < CLOSE_THRESHOLD) {
        offset.value = withSpring(0)
        scheduleOnRN(onReleased)
      } else {
        offset.value = withTiming(height.value, { duration: AUTO_SPEED }, () => scheduleOnRN(onGone))
      }
    })

  const panelStyle = useAnimatedStyle(() => {
    const isMeasured = height.value > 0
    // Limits how far the spring overshoots, or there would be a gap between the panel and the edge of the screen.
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
