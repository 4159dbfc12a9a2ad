import { StyleSheet, View } from 'react-native'
import Animated from 'react-native-reanimated'
import Svg, { Path } from 'react-native-svg'

const move = {
  animationName: {
    '0%': { opacity: 0, transform: [{ translateY: 36 }] },
    '25%': { opacity: 1, transform: [{ translateY: 36 }] },
    '75%': { opacity: 1, transform: [{ translateY: -36 }] },
    '100%': { opacity: 0, transform: [{ translateY: -44 }] },
  },
  animationDuration: 1400,
  animationIterationCount: 'infinite',
  animationTimingFunction: 'ease-in-out',
} as const

/** An animation of a fingertip that swipes up. */
export const SwipeUpPicture = () => (
  <View style={styles.picture} aria-hidden>
    <Svg width={76} height={132} viewBox="0 0 76 132" style={styles.phone}>
      <Path
        d="M14 2h48a12 12 0 0 1 12 12v104a12 12 0 0 1-12 12H14A12 12 0 0 1 2 118V14A12 12 0 0 1 14 2Z"
        stroke="white"
        strokeWidth={3}
        fill="none"
      />
      <Path d="m28 34 10-10 10 10" stroke="white" strokeWidth={3} strokeLinecap="round" fill="none" />
    </Svg>
    <Animated.View style={[styles.fingertip, move]} />
  </View>
)

const styles = StyleSheet.create({
  picture: { width: 200, height: 200, alignItems: 'center', justifyContent: 'center' },
  phone: { position: 'absolute' },
  fingertip: {
    width: 28,
    height: 28,
    borderRadius: 14,
    backgroundColor: 'white',
  },
})
