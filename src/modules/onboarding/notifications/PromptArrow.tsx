import { StyleSheet, View, type ViewStyle } from 'react-native'
import Animated, { useReducedMotion } from 'react-native-reanimated'
import Svg, { Path } from 'react-native-svg'

const AnimatedPath = Animated.createAnimatedComponent(Path)

const CYCLE_FRAMES = 150
const CYCLE_MS = 5000
const frame = (number: number): `${number}%` => `${(100 * number) / CYCLE_FRAMES}%`

const pen = { fill: 'none', stroke: 'rgb(130, 82, 237)', strokeWidth: 4, strokeLinecap: 'round' } as const

const tail = 'M12 56 C36 70 76 68 84 48 C90 32 70 28 68 43 C66 60 112 56 116 12'
const TAIL_LENGTH = 190
/** Length of the part of the tail that is still visible at the end of the animation. */
const VISIBLE_TAIL_LENGTH = 120
const head = 'M101 26 L116 10 L128 29'
const HEAD_LENGTH = 45

const cycle = { animationDuration: CYCLE_MS, animationIterationCount: 'infinite' } as const
const hidden = { opacity: 0 }
const shown = { opacity: 1 }

// Draws the tail of the arrow as a single dash that moves along the path.
const sweep = {
  ...cycle,
  animationName: {
    from: { ...hidden, strokeDashoffset: VISIBLE_TAIL_LENGTH, strokeWidth: 2 },
    [frame(17)]: { ...hidden, strokeDashoffset: VISIBLE_TAIL_LENGTH, strokeWidth: 2 },
    [frame(18)]: shown,
    [frame(40)]: { strokeDashoffset: VISIBLE_TAIL_LENGTH - TAIL_LENGTH, strokeWidth: 4 },
    to: { ...shown, strokeDashoffset: VISIBLE_TAIL_LENGTH - TAIL_LENGTH, strokeWidth: 4 },
  },
}
const point = {
  ...cycle,
  animationName: {
    from: { ...hidden, strokeDashoffset: HEAD_LENGTH, strokeWidth: 6 },
    [frame(36)]: { ...hidden, strokeDashoffset: HEAD_LENGTH, strokeWidth: 6 },
    [frame(37)]: shown,
    [frame(42)]: { strokeDashoffset: 0, strokeWidth: 4 },
    to: { ...shown, strokeDashoffset: 0, strokeWidth: 4 },
  },
}

/** An animated, hand-drawn arrow that points up at the right end of its box. */
export function PromptArrow({ style }: { style: ViewStyle }) {
  const isStill = useReducedMotion()
  return (
    <View aria-hidden style={[styles.box, style]}>
      <Svg width="100%" height="100%" viewBox="0 0 140 70">
        <AnimatedPath
          {...pen}
          d={tail}
          strokeDasharray={[VISIBLE_TAIL_LENGTH, 1000]}
          strokeDashoffset={VISIBLE_TAIL_LENGTH - TAIL_LENGTH}
          animatedProps={isStill ? undefined : sweep}
        />
        <AnimatedPath
          {...pen}
          strokeLinejoin="round"
          d={head}
          strokeDasharray={[HEAD_LENGTH, 1000]}
          animatedProps={isStill ? undefined : point}
        />
      </Svg>
    </View>
  )
}

const styles = StyleSheet.create({
  box: { position: 'absolute', width: 140, height: 70, zIndex: 1, pointerEvents: 'none' },
})
