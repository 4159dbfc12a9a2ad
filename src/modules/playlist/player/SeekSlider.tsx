import { useEffect, useMemo, useRef } from 'react'
import { StyleSheet, View } from 'react-native'
import { Gesture, GestureDetector } from 'react-native-gesture-handler'
import Animated, { useAnimatedStyle, useDerivedValue, useSharedValue } from 'react-native-reanimated'
import { colors } from '@/components/colors'
import { useValueAsRef } from '@/components/useValueAsRef'
import { type Playback, usePlayback } from '@/modules/reel'
import { useTranslation } from '@/texts/useTranslation'
import { toStamp } from './ProgressStamp'
import { valueOnSlider } from './valueOnSlider'

interface SeekSliderProps {
  playback: Playback
  isVisible: boolean
  isMovieMode: boolean
  onStart: () => void
  /** Called at the end of a tap or drag. `value` is the chosen position, from 0 to 1. */
  onComplete: (value: number) => void
}

export const SLIDER_HEIGHT = 36
export const THUMB = 14
/** After this distance, a horizontal drag moves the slider, and a vertical drag opens another episode. */
const DRAG_THRESHOLD = 8
const MAX_TAP_MS = 2000
const STEP_MS = 5000
const directions: Record<string, number> = { ArrowRight: 1, ArrowUp: 1, ArrowLeft: -1, ArrowDown: -1 }

/** Uses shared values, so that new positions don't rerender the slider. Even a hidden slider reacts to touches. */
export function SeekSlider({ playback, isVisible, isMovieMode, onStart, onComplete }: SeekSliderProps) {
  const { t } = useTranslation()
  const value = useSharedValue(valueOnSlider(playback.get()))
  const width = useSharedValue(0)
  const isTouched = useRef(false)
  const handlers = useValueAsRef({ onStart, onComplete })

  useEffect(
    () =>
      playback.subscribe(() => {
        if (!isTouched.current) value.value = valueOnSlider(playback.get())
      }),
    [playback, value],
  )

  const touch = useMemo(() => {
    /** Moves the thumb and returns its new value. On phones, `value.value` still returns the old one at first. */
    const follow = ({ x }: { x: number }) => {
      const part = Math.min(Math.max((x - THUMB / 2) / (width.value - THUMB), 0), 1)
      value.value = part
      return part
    }
    const tap = Gesture.Tap()
      .runOnJS(true)
      .maxDuration(MAX_TAP_MS)
      .onEnd((event, isTap) => {
        if (!isTap) return
        const part = follow(event)
        handlers.current.onStart()
        handlers.current.onComplete(part)
      })
    const drag = Gesture.Pan()
      .runOnJS(true)
      .activeOffsetX([-DRAG_THRESHOLD, DRAG_THRESHOLD])
      .failOffsetY([-DRAG_THRESHOLD, DRAG_THRESHOLD])
      .onStart((event) => {
        isTouched.current = true
        follow(event)
        handlers.current.onStart()
      })
      .onUpdate(follow)
      // If the drag was cancelled, for example by a call, the clip stays where it is.
      .onEnd((event, isComplete) => {
        handlers.current.onComplete(isComplete ? follow(event) : valueOnSlider(playback.get()))
      })
      .onFinalize(() => {
        isTouched.current = false
        value.value = valueOnSlider(playback.get())
      })
    return Gesture.Race(drag, tap)
  }, [handlers, playback, value, width])

  function step(by: number) {
    const { positionMillis, durationMillis } = playback.get()
    onStart()
    onComplete(valueOnSlider({ positionMillis: positionMillis + by, durationMillis }))
  }

  // Passed as an object, because React Native's types lack `onKeyDown`. Only browsers support it.
  const keyboard = {
    onKeyDown(event: KeyboardEvent) {
      const direction = directions[event.key]
      if (!direction) return
      // Otherwise an arrow key would also scroll to another episode.
      event.preventDefault()
      step(direction * STEP_MS)
    },
  }

  const position = useDerivedValue(() => value.value * (width.value - THUMB))
  const played = useAnimatedStyle(() => ({ width: position.value + THUMB / 2 }))
  const thumb = useAnimatedStyle(() => ({ transform: [{ translateX: position.value }] }))

  return (
    <GestureDetector gesture={touch} touchAction="pan-y">
      <View
        role="slider"
        accessible
        tabIndex={0}
        aria-label={t('playlist:playback_position')}
        aria-valuemin={0}
        aria-valuemax={100}
        aria-valuenow={Math.round(valueOnSlider(playback.get()) * 100)}
        aria-valuetext={usePlayback(playback, toStamp)}
        accessibilityActions={[{ name: 'increment' }, { name: 'decrement' }]}
        onAccessibilityAction={({ nativeEvent }) =>
          step(nativeEvent.actionName === 'increment' ? STEP_MS : -STEP_MS)
        }
        {...keyboard}
        testID="seek-slider"
        onLayout={({ nativeEvent }) => {
          width.value = nativeEvent.layout.width
        }}
        style={styles.touchArea}
      >
        {/* Only this inner view is hidden, because iOS ignores touches on views with an opacity below 0.01. */}
        <View style={[styles.content, { opacity: isVisible ? (isMovieMode ? 0.8 : 1) : 0.001 }]}>
          <View style={[styles.track, isMovieMode && styles.movieTrack]} />
          <Animated.View style={[styles.track, styles.played, played]} />
          <Animated.View style={[styles.thumb, thumb]} />
        </View>
      </View>
    </GestureDetector>
  )
}

const styles = StyleSheet.create({
  touchArea: { height: SLIDER_HEIGHT },
  content: { flex: 1, justifyContent: 'center', pointerEvents: 'none' },
  track: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: 3,
    borderRadius: 2,
    backgroundColor: colors.dark.sliderRightColor,
  },
  movieTrack: { backgroundColor: 'rgba(255, 255, 255, 0.4)' },
  played: { right: undefined, backgroundColor: colors.dark.accent.secondary },
  thumb: {
    position: 'absolute',
    width: THUMB,
    height: THUMB,
    borderRadius: THUMB / 2,
    backgroundColor: colors.dark.white,
  },
})
