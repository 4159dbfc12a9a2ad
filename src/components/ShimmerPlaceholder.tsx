import { LinearGradient } from 'expo-linear-gradient'
import { type DimensionValue, type StyleProp, StyleSheet, type ViewProps, type ViewStyle } from 'react-native'
import Animated, { type CSSAnimationKeyframes, useReducedMotion } from 'react-native-reanimated'
import { SHIMMER_DURATION } from '@/state/appConstants'
import { colors } from './colors'

type ShimmerPlaceholderProps = Omit<ViewProps, 'style'> & {
  h?: DimensionValue
  mt?: DimensionValue
  width?: DimensionValue
  /** Duration of one sweep in ms. */
  duration?: number
  style?: StyleProp<ViewStyle>
}

const { from, to } = colors.dark.shimmerPlaceholder
const sweep: CSSAnimationKeyframes = {
  from: { transform: [{ translateX: '-100%' }] },
  to: { transform: [{ translateX: '100%' }] },
}

/** A bar in place of content that is still loading. */
export function ShimmerPlaceholder({
  h = 20,
  mt = 10,
  width = 200,
  duration = SHIMMER_DURATION,
  style,
  ...props
}: ShimmerPlaceholderProps) {
  const hasReducedMotion = useReducedMotion()
  return (
    <Animated.View aria-hidden {...props} style={[styles.bar, { height: h, marginTop: mt, width }, style]}>
      {!hasReducedMotion && (
        <Animated.View
          style={[
            StyleSheet.absoluteFill,
            {
              animationName: sweep,
              animationDuration: duration,
              animationIterationCount: 'infinite',
              animationTimingFunction: 'linear',
            },
          ]}
        >
          <LinearGradient
            colors={[from, to, from]}
            start={{ x: 0, y: 0 }}
            end={{ x: 1, y: 0 }}
            style={styles.band}
          />
        </Animated.View>
      )}
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  bar: { borderRadius: 5, overflow: 'hidden', backgroundColor: from },
  band: { flex: 1 },
})
