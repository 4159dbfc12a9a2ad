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
  /** The value from 0 to 1 at which the touch ended. */
  onComplete: (value: number) => void
}

export const SLIDER_HEIGHT = 36
export const THUMB = 14
/** Thumbs start here to turn the page: only what goes sideways, or nowhere, is for the slider. */
const SLOP = 8
/** In ms. */
const LONGEST_TAP = 2000
const STEP = 5000
const ways: Record<string, number> = { ArrowRight: 1, ArrowUp: 1, ArrowLeft: -1, ArrowDown: -1 }

/** Follows the clip without being drawn anew, and can be touched while it is hidden. */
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
    /** Gives where it has led: on phones, who reads a shared value right after writing it gets the old one. */
    const follow = ({ x }: { x: number }) => {
      const part = Math.min(Math.max((x - THUMB / 2) / (width.value - THUMB), 0), 1)
      value.value = part
      return part
    }
    const tap = Gesture.Tap()
      .runOnJS(true)
      .maxDuration(LONGEST_TAP)
      .onEnd((event, isTap) => {
        if (!isTap) return
        const part = follow(event)
        handlers.current.onStart()
        handlers.current.onComplete(part)
      })
    const drag = Gesture.Pan()
      .runOnJS(true)
      .activeOffsetX([-SLOP, SLOP])
      .failOffsetY([-SLOP, SLOP])
      .onStart((event) => {
        isTouched.current = true
        follow(event)
        handlers.current.onStart()
      })
      .onUpdate(follow)
      .onEnd((event) => handlers.current.onComplete(follow(event)))
      .onFinalize(() => {
        isTouched.current = false
        // Also after a drag that something else has taken over.
        value.value = valueOnSlider(playback.get())
      })
    return Gesture.Race(drag, tap)
  }, [handlers, playback, value, width])

  function step(by: number) {
    const { positionMillis, durationMillis } = playback.get()
    onStart()
    onComplete(valueOnSlider({ positionMillis: positionMillis + by, durationMillis }))
  }

  // Browsers alone tell of keys.
  const keyboard = {
    onKeyDown(event: KeyboardEvent) {
      const way = ways[event.key]
      if (!way) return
      // Or it turns the page.
      event.preventDefault()
      step(way * STEP)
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
          step(nativeEvent.actionName === 'increment' ? STEP : -STEP)
        }
        {...keyboard}
        testID="seek-slider"
        onLayout={({ nativeEvent }) => {
          width.value = nativeEvent.layout.width
        }}
        style={styles.touchArea}
      >
        {/* Not the area itself: iOS lets nobody touch what is fainter than 0.01. */}
        <View style={[styles.picture, { opacity: isVisible ? (isMovieMode ? 0.8 : 1) : 0.001 }]}>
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
  picture: { flex: 1, justifyContent: 'center', pointerEvents: 'none' },
  track: {
    position: 'absolute',
    left: 0,
    right: 0,
    height: 3,
    borderRadius: 2,
    backgroundColor: colors.dark.sliderRightColor,
  },
  // The picture shows through.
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
