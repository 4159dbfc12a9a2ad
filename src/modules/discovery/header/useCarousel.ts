import { useIsFocused } from 'expo-router'
import { useEffect, useState } from 'react'
import { useWindowDimensions } from 'react-native'
import { Gesture } from 'react-native-gesture-handler'
import { Easing, useReducedMotion, useSharedValue, withTiming } from 'react-native-reanimated'
import { scheduleOnRN } from 'react-native-worklets'
import { useIsScreenReaderActive } from '@/platform/device/screenReader'

const MIN_SWIPE_DISTANCE = 10
/** Minimum speed in points per second at which a short swipe turns to the next card. */
const FLICK_VELOCITY = 300

const timing = { duration: 450, easing: Easing.out(Easing.cubic) }

interface CarouselProps {
  count: number
  /** Returns true once the image of a card has loaded, or has failed to load. */
  isPictureSettled: (index: number) => boolean
  intervalMs: number
}

/** State of an endless carousel that turns one card at a time, by swipes and automatically. */
export function useCarousel({ count, isPictureSettled, intervalMs }: CarouselProps) {
  const { width } = useWindowDimensions()
  const isFocused = useIsFocused()
  const hasReducedMotion = useReducedMotion()
  const isScreenReaderActive = useIsScreenReaderActive()
  /** True while a button in the carousel has the keyboard focus. This stops the automatic turning. */
  const [hasFocus, setHasFocus] = useState(false)
  const [currentIndex, setCurrentIndex] = useState(0)
  /** Position of the carousel, as a number of cards. It isn't reset to 0 after a full round. */
  const progress = useSharedValue(0)
  const swipeStart = useSharedValue(0)
  const isTouched = useSharedValue(false)
  const isSwiped = useSharedValue(false)

  function settle(card: number) {
    setCurrentIndex(((card % count) + count) % count)
  }

  function turnTo(card: number) {
    'worklet'
    progress.value = withTiming(card, timing, (hasFinished) => {
      if (hasFinished) scheduleOnRN(settle, card)
    })
  }

  const swipe = Gesture.Pan()
    .enabled(count > 1)
    .activeOffsetX([-MIN_SWIPE_DISTANCE, MIN_SWIPE_DISTANCE])
    .failOffsetY([-MIN_SWIPE_DISTANCE, MIN_SWIPE_DISTANCE])
    .onBegin(() => {
      isTouched.value = true
    })
    .onStart(() => {
      isSwiped.value = true
      swipeStart.value = progress.value
      scheduleOnRN(settle, Math.round(progress.value))
    })
    .onUpdate(({ translationX }) => {
      progress.value = swipeStart.value - Math.max(-1, Math.min(1, translationX / width))
    })
    .onFinalize(({ velocityX }) => {
      isTouched.value = false
      if (!isSwiped.value) return
      isSwiped.value = false
      const distance = progress.value - swipeStart.value
      const isFlick = Math.abs(velocityX) > FLICK_VELOCITY && distance * velocityX < 0
      const step = isFlick || Math.abs(distance) > 0.4 ? Math.sign(distance) : 0
      turnTo(Math.round(swipeStart.value) + step)
    })

  // Don't turn automatically until the images of this card and the next one have loaded.
  const areImagesReady = isPictureSettled(currentIndex) && isPictureSettled((currentIndex + 1) % count)

  // biome-ignore lint/correctness/useExhaustiveDependencies: restart the timer for each card
  useEffect(() => {
    if (count < 2 || !areImagesReady || !isFocused || hasReducedMotion || isScreenReaderActive || hasFocus)
      return
    const timer = setInterval(() => {
      if (!isTouched.value) turnTo(Math.round(progress.value) + 1)
    }, intervalMs)
    return () => clearInterval(timer)
  }, [
    count,
    areImagesReady,
    intervalMs,
    isFocused,
    hasReducedMotion,
    isScreenReaderActive,
    hasFocus,
    currentIndex,
  ])

  function turnToIndex(index: number) {
    const round = Math.floor(progress.value / count) * count
    setCurrentIndex(index)
    turnTo(round + index)
  }

  return { width, progress, currentIndex, swipe, turnToIndex, setHasFocus }
}
