import { memo, useState } from 'react'
import { StyleSheet } from 'react-native'
import Animated, { useReducedMotion } from 'react-native-reanimated'
import { windowDimensions } from '@/components/window'

const COUNT = 16
const DRIFT_MS = 20_000

const randomBetween = (min: number, max: number) => min + Math.random() * (max - min)
const randomPosition = () => ({
  transform: [
    { translateX: randomBetween(0, windowDimensions.width) },
    { translateY: randomBetween(0, windowDimensions.height) },
  ],
})

/** A glowing dot that drifts between two random positions. */
const Firefly = memo(function Firefly({ color }: { color: string }) {
  const isStill = useReducedMotion()
  const [{ size, opacity, start, target }] = useState(() => ({
    size: randomBetween(5, 15),
    opacity: randomBetween(0, 1),
    start: randomPosition(),
    target: randomPosition(),
  }))
  const drift = !isStill && {
    animationName: { from: start, to: target },
    animationDuration: DRIFT_MS,
    animationTimingFunction: 'linear' as const,
    animationIterationCount: 'infinite' as const,
    animationDirection: 'alternate' as const,
  }
  const look = {
    width: size,
    height: size,
    borderRadius: size / 2,
    opacity,
    backgroundColor: color,
    boxShadow: `0 0 20px ${color}CC`,
  }
  return <Animated.View style={[styles.firefly, look, start, drift]} />
})

export const Fireflies = memo(function Fireflies({ color }: { color: string }) {
  return Array.from({ length: COUNT }, (_, number) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the dots have no ids, and their order never changes
    <Firefly key={number} color={color} />
  ))
})

const styles = StyleSheet.create({ firefly: { position: 'absolute', top: 0, left: 0 } })
