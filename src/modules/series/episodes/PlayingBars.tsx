import { StyleSheet, View } from 'react-native'
import Animated, { type CSSAnimationKeyframes, useReducedMotion } from 'react-native-reanimated'
import { colors } from '@/components/colors'

const dance: CSSAnimationKeyframes = {
  from: { transform: [{ scaleY: 0.25 }] },
  to: { transform: [{ scaleY: 1 }] },
}

/** Each bar's time from low to high in ms, so that they never move together. */
const times = [430, 310, 520, 370]

/** Marks the episode that plays. */
export function PlayingBars() {
  const isStill = useReducedMotion()
  return (
    <View style={styles.bars} aria-hidden>
      {times.map((animationDuration) => (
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
