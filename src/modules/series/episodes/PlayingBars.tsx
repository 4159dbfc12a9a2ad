import { StyleSheet, View } from 'react-native'
import Animated, { type CSSAnimationKeyframes, useReducedMotion } from 'react-native-reanimated'
import { colors } from '@/components/colors'

const dance: CSSAnimationKeyframes = {
  from: { transform: [{ scaleY: 0.25 }] },
  to: { transform: [{ scaleY: 1 }] },
}

/** A different duration in ms for each bar, so that they don't move in sync. */
const durations = [430, 310, 520, 370]

/** Shows moving bars, which mark the current episode in the list. */
export function PlayingBars() {
  const isStill = useReducedMotion()
  return (
    <View style={styles.bars} aria-hidden>
      {durations.map((animationDuration) => (
        <Animated.View
          key={animationDuration}
          style={[
            styles.bar,
            !isStill && {
              animationName: dance,
              animationDuration,
              animationIterationCount: 'infinite',
              animationDirection: 'alternate',
              animationTimingFunction: 'ease-in-out',
            },
          ]}
        />
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  bars: { width: 45, height: 18, flexDirection: 'row', justifyContent: 'center', gap: 3 },
  bar: {
    width: 3,
    height: 18,
    borderRadius: 1.5,
    transformOrigin: 'bottom',
    backgroundColor: colors.dark.accent.pink,
  },
})
