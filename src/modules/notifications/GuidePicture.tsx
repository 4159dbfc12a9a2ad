import { StyleSheet, View } from 'react-native'
import Animated, { type CSSAnimationKeyframes, useReducedMotion } from 'react-native-reanimated'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'

const { accent, backgroundAlt, grey, white } = colors.dark
const travel = 20

const slide: CSSAnimationKeyframes = {
  '0%': { transform: [{ translateX: 0 }] },
  '35%': { transform: [{ translateX: 0 }] },
  '50%': { transform: [{ translateX: travel }] },
  '100%': { transform: [{ translateX: travel }] },
}
const lightUp: CSSAnimationKeyframes = {
  '0%': { backgroundColor: grey.normal },
  '35%': { backgroundColor: grey.normal },
  '50%': { backgroundColor: accent.primary },
  '100%': { backgroundColor: accent.primary },
}
const again = { animationDuration: 2500, animationIterationCount: 'infinite' } as const

const TextLine = ({ width }: { width: number }) => (
  <Box width={width} height={8} borderRadius={4} backgroundColor={grey.normal} />
)

/** An animated sketch of the system settings, in which the switch for notifications turns on. */
export function GuidePicture() {
  const isStill = useReducedMotion()
  return (
    <View style={styles.picture} aria-hidden>
      <TextLine width={90} />
      <View style={styles.row}>
        <Icon name="notifications" size={26} color={accent.pink} />
        <TextLine width={84} />
        <Animated.View style={[styles.track, !isStill && { animationName: lightUp, ...again }]}>
          <Animated.View style={[styles.knob, !isStill && { animationName: slide, ...again }]} />
        </Animated.View>
      </View>
      <TextLine width={150} />
      <TextLine width={120} />
    </View>
  )
}

const styles = StyleSheet.create({
  picture: {
    width: 257,
    height: 192,
    borderRadius: 12,
    padding: 20,
    justifyContent: 'space-between',
    backgroundColor: backgroundAlt.secondary,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    padding: 12,
    borderRadius: 10,
    backgroundColor: backgroundAlt.primary,
  },
  track: { width: 48, height: 28, borderRadius: 14, padding: 3, backgroundColor: accent.primary },
  knob: {
    width: 22,
    height: 22,
    borderRadius: 11,
    backgroundColor: white,
    transform: [{ translateX: travel }],
  },
})
