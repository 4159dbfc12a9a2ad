import { memo, useState } from 'react'
import { StyleSheet } from 'react-native'
import Animated, { useReducedMotion } from 'react-native-reanimated'
import { windowDimensions } from '@/components/window'

const COUNT = 16
const DRIFT_MS = 20_000

const between = (least: number, most: number) => least + Math.random() * (most - least)
const somewhere = () => ({
  transform: [
    { translateX: between(0, windowDimensions.width) },
    { translateY: between(0, windowDimensions.height) },
  ],
})

/** A glowing dot on its way from one place to another and back. */
const Firefly = memo(function Firefly({ color }: { color: string }) {
  const isStill = useReducedMotion()
  const [{ size, opacity, start, target }] = useState(() => ({
    size: between(5, 15),
    opacity: between(0, 1),
    start: somewhere(),
    target: somewhere(),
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
    // biome-ignore lint/suspicious/noArrayIndexKey: the dots have no other name and never change places
    <Firefly key={number} color={color} />
  ))
})

const styles = StyleSheet.create({ firefly: { position: 'absolute', top: 0, left: 0 } })
