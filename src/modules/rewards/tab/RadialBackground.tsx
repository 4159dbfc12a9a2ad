import { useId } from 'react'
import { StyleSheet, View } from 'react-native'
import Svg, { Defs, RadialGradient, Rect, Stop } from 'react-native-svg'
import { colors } from '@/components/colors'

const { accent, grey } = colors.dark

/** A glow behind the upper part of a screen. */
export function RadialBackground({
  gradientColors = [accent.pink, grey.dark],
}: {
  gradientColors?: readonly [string, string]
}) {
  const id = useId()
  const [inner, outer] = gradientColors
  return (
    <View style={[StyleSheet.absoluteFill, styles.glow]} aria-hidden>
      <Svg width="100%" height="100%">
        <Defs>
          <RadialGradient
            id={id}
            cx="60%"
            cy="50%"
            r="90%"
            fx="60%"
            fy="40%"
            gradientTransform="scale(1 0.9)"
          >
            <Stop offset="10%" stopColor={inner} />
            <Stop offset="60%" stopColor={outer} />
          </RadialGradient>
        </Defs>
        <Rect width="100%" height="60%" fill={`url(#${id})`} />
        <Rect width="100%" height="100%" fill={outer} opacity={0.5} />
      </Svg>
    </View>
  )
}

const styles = StyleSheet.create({ glow: { pointerEvents: 'none' } })
