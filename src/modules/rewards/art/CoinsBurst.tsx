import { StyleSheet, View } from 'react-native'
import Animated, { type CSSAnimationKeyframes, useReducedMotion } from 'react-native-reanimated'
import Svg from 'react-native-svg'
import { GoldCoin } from './GoldCoin'

const DURATION_MS = 1183
const COIN_SIZE = 14

/** End position of each coin, its number of turns, and when it starts to fade. */
const flights = [
  { x: -40, y: -18, turns: -2, fadesAt: '21%' },
  { x: -20, y: -38, turns: 3, fadesAt: '28%' },
  { x: 14, y: -42, turns: 1, fadesAt: '35%' },
  { x: 40, y: -10, turns: -3, fadesAt: '42%' },
  { x: -8, y: 38, turns: 2, fadesAt: '32%' },
]

const keyframes = flights.map(({ x, y, turns, fadesAt }): CSSAnimationKeyframes => {
  const at = (part: number) => [
    { translateX: x * part },
    { translateY: y * part },
    { rotate: `${360 * turns * part}deg` },
  ]
  return {
    '0%': { opacity: 0, transform: at(0) },
    '6%': { opacity: 1, transform: at(0.15) },
    [fadesAt]: { opacity: 1, transform: at(0.6) },
    '82%': { opacity: 0, transform: at(1) },
    '100%': { opacity: 0, transform: at(1) },
  }
})

/** Coins that repeatedly fly out of the centre. */
export function CoinsBurst({ size }: { size: number }) {
  if (useReducedMotion()) return null
  return (
    <View style={[styles.stage, { width: size, height: size }]} aria-hidden>
      {keyframes.map((animationName, index) => (
        <Animated.View
          key={flights[index]?.x}
          style={[
            styles.coin,
            {
              animationName,
              animationDuration: DURATION_MS,
              animationIterationCount: 'infinite',
              animationTimingFunction: 'ease-out',
            },
          ]}
        >
          <Svg width={COIN_SIZE} height={COIN_SIZE} viewBox="-10 -10 20 20">
            <GoldCoin x={0} y={-1} size={9} openness={0.8} thickness={2} />
          </Svg>
        </Animated.View>
      ))}
    </View>
  )
}

const styles = StyleSheet.create({
  stage: { alignItems: 'center', justifyContent: 'center', pointerEvents: 'none' },
  coin: { position: 'absolute', opacity: 0 },
})
