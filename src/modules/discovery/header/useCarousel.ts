import { useIsFocused } from 'expo-router'
import { useEffect, useState } from 'react'
import { useWindowDimensions } from 'react-native'
import { Gesture } from 'react-native-gesture-handler'
import { Easing, useReducedMotion, useSharedValue, withTiming } from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'
import { useIsScreenReaderActive } from '@/platform/device/screenReader'

const SHORTEST_SWIPE = 10
/** Speed in points per second from which a short swipe turns the card. */
const FLICK = 300

const timing = { duration: 450, easing: Easing.out(Easing.cubic) }

interface CarouselProps {
  count: number
  /** Also once it has failed to come. */
  hasPicture: (index: number) => boolean
  interval: number
}

/** Turns cards in an endless round: by swipes, one at a time, and by itself. */
export function useCarousel({ count, hasPicture, interval }: CarouselProps) {
  const { width } = useWindowDimensions()
  const isFocused = useIsFocused()
  const isStill = useReducedMotion()
  const isScreenReaderActive = useIsScreenReaderActive()
  /** The button that the keyboard is on must not turn away. */
  const [hasFocus, setHasFocus] = useState(false)
  const [currentIndex, setCurrentIndex] = useState(0)
  /** In cards; it goes on growing from round to round. */
  const progress = useSharedValue(0)
  const swipeStart = useSharedValue(0)
  const isTouched = useSharedValue(false)
  const isSwiped = useSharedValue(false)

  function rest(card: number) {
    setCurrentIndex(((card % count) + count) % count)
  }

  function turnTo(card: number) {
    'worklet'
    progress.value = withTiming(card, timing, (isOver) => {
      if (isOver) scheduleOnRN(rest, card)
    })
  }

  const swipe = Gesture.Pan()
    .enabled(count > 1)
    .activeOffsetX([-SHORTEST_SWIPE, SHORTEST_SWIPE])
    .failOffsetY([-SHORTEST_SWIPE, SHORTEST_SWIPE])
    .onBegin(() => {
      isTouched.value = true
    })
    .onStart(() => {
      isSwiped.value = true
      swipeStart.value = progress.value
      scheduleOnRN(rest, Math.round(progress.value))
    })
    .onUpdate(({ translationX }) => {
      progress.value = swipeStart.value - Math.max(-1, Math.min(1, translationX / width))
    })
    .onFinalize(({ velocityX }) => {
      isTouched.value = false
      if (!isSwiped.value) return
      isSwiped.value = false
      const way = progress.value - swipeStart.value
      const isFlick = Math.abs(velocityX) > FLICK && way * velocityX < 0
      const step = isFlick || Math.abs(way) > 0.4 ? Math.sign(way) : 0
      turnTo(Math.round(swipeStart.value) + step)
    })

  // A bad line brings the pictures late, and a slow device draws the first card a while before the others.
  const canBeSeen = hasPicture(currentIndex) && hasPicture((currentIndex + 1) % count)

  // Each card that comes to rest gets the full time.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  useEffect(() => {
    if (count < 2 || !canBeSeen || !isFocused || isStill || isScreenReaderActive || hasFocus) return
    const timer = setInterval(() => {
      if (!isTouched.value) turnTo(Math.round(progress.value) + 1)
    }, interval)
    return () => clearInterval(timer)
  }, [count, canBeSeen, interval, isFocused, isStill, isScreenReaderActive, hasFocus, currentIndex])

  function turnToIndex(index: number) {
    const round = Math.floor(progress.value / count) * count
    setCurrentIndex(index)
    turnTo(round + index)
  }

  return { width, progress, currentIndex, swipe, turnToIndex, setHasFocus }
}
