import { LinearGradient } from 'expo-linear-gradient'
import { useEffect } from 'react'
import { type DimensionValue, type StyleProp, StyleSheet, type ViewStyle } from 'react-native'
import Animated, {
  type CSSAnimationKeyframes,
  interpolate,
  ReduceMotion,
  useAnimatedStyle,
  useReducedMotion,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated'
import { windowDimensions } from './window'

const widthInUnits = (...widths: (DimensionValue | undefined)[]) =>
  widths.find((width) => typeof width === 'number') ?? windowDimensions.width

type CountDownFillProps = { duration: number; width?: DimensionValue; minWidth?: DimensionValue }

/** Shows a countdown as a shade that fills the button. */
export function CountDownFill({ duration, width, minWidth }: CountDownFillProps) {
  const target = widthInUnits(minWidth, width)
  const progress = useSharedValue(0)

  useEffect(() => {
    // Run this animation even if the viewer prefers reduced motion, because it shows the remaining time.
    progress.value = withTiming(1, { duration, reduceMotion: ReduceMotion.Never })
  }, [duration, progress])

  const shift = useAnimatedStyle(() => ({
    transform: [{ translateX: interpolate(progress.value, [0, 1], [5 - target, 0]) }],
  }))
  return <Animated.View style={[styles.fill, { width: target }, shift]} />
}

type ShimmerBandProps = {
  width?: DimensionValue
  duration: number
  delay: number
  rotation: string
  gradientStyle?: StyleProp<ViewStyle>
}

/** A band of light that crosses the button, waits, and crosses again. */
export function ShimmerBand({ width, duration, delay, rotation, gradientStyle }: ShimmerBandProps) {
  const hasReducedMotion = useReducedMotion()
  if (hasReducedMotion) return null

  const reach = widthInUnits(width)
  const at = (position: number) => ({ transform: [{ translateX: position * reach }, { rotate: rotation }] })
  const crossed: `${number}%` = `${(100 * duration) / (duration + delay)}%`
  const crossing: CSSAnimationKeyframes = { '0%': at(-1), [crossed]: at(2), '100%': at(2) }
  return (
    <Animated.View
      style={[
        styles.band,
        {
          animationName: crossing,
          animationDuration: duration + delay,
          animationDelay: 500,
          animationFillMode: 'backwards',
          animationIterationCount: 'infinite',
          animationTimingFunction: 'linear',
        },
      ]}
    >
      <LinearGradient
        colors={light}
        start={{ x: 0, y: 0 }}
        end={{ x: 1, y: 0 }}
        style={[styles.gradient, gradientStyle]}
      />
    </Animated.View>
  )
}

const light = [
  'transparent',
  'rgba(255, 255, 255, 0.3)',
  'rgba(255, 255, 255, 0.5)',
  'rgba(255, 255, 255, 0.3)',
  'transparent',
] as const

const styles = StyleSheet.create({
  fill: { position: 'absolute', top: 0, bottom: 0, left: 0, backgroundColor: 'rgba(0,0,0, 0.3)' },
  band: { position: 'absolute', top: 0, bottom: 0, left: 0, width: '50%' },
  gradient: { width: '100%', height: '100%' },
})
