import { useEffect, useEffectEvent, useState } from 'react'
import { StyleSheet, View } from 'react-native'
import Animated, { ZoomIn } from 'react-native-reanimated'
import Svg, { Circle, Polyline } from 'react-native-svg'
import { Text } from '@/components/Text'
import { hapticLightImpact } from '@/platform/device/haptics'

const CHECKED_AFTER_MS = 1200
const DONE_AFTER_MS = CHECKED_AFTER_MS + 800
const ICON_SIZE = 20

export interface StepLook {
  textColor: string
  iconColor: string
  stepsFontSize: number
}

const fullRotation = { to: { transform: [{ rotate: '360deg' }] } }

const Spinner = ({ color }: { color: string }) => (
  <Animated.View
    style={{
      animationName: fullRotation,
      animationDuration: 900,
      animationTimingFunction: 'linear',
      animationIterationCount: 'infinite',
    }}
  >
    <Svg width={ICON_SIZE} height={ICON_SIZE} viewBox="0 0 20 20">
      <Circle
        cx={10}
        cy={10}
        r={7.5}
        fill="none"
        stroke={color}
        strokeWidth={2}
        strokeLinecap="round"
        strokeDasharray="35 100"
      />
    </Svg>
  </Animated.View>
)

const CheckMark = ({ color }: { color: string }) => (
  <Animated.View entering={ZoomIn.duration(200)}>
    <Svg width={ICON_SIZE} height={ICON_SIZE} viewBox="0 0 16 11">
      <Polyline points="1.33,5 5.92,9.58 14.67,0.83" fill="none" stroke={color} strokeWidth={2} />
    </Svg>
  </Animated.View>
)

interface StepProps {
  text: string
  look: StepLook
  /** False until the previous steps are done. Until then, this step is invisible but takes up its space. */
  isStarted: boolean
  onDone: () => void
}

/** A step of the loading animation. Shows a spinner, then a check mark, and then calls `onDone`. */
export function Step({ text, look, isStarted, onDone }: StepProps) {
  const [isChecked, setIsChecked] = useState(false)
  const finish = useEffectEvent(onDone)

  useEffect(() => {
    if (!isStarted) return
    const check = setTimeout(() => {
      hapticLightImpact()
      setIsChecked(true)
    }, CHECKED_AFTER_MS)
    const end = setTimeout(() => finish(), DONE_AFTER_MS)
    return () => {
      clearTimeout(check)
      clearTimeout(end)
    }
  }, [isStarted])

  const Icon = isChecked ? CheckMark : Spinner
  return (
    <Animated.View
      aria-hidden={!isStarted}
      style={[
        styles.row,
        { opacity: isStarted ? 1 : 0, transitionProperty: 'opacity', transitionDuration: 300 },
      ]}
    >
      <View style={styles.icon}>
        <Icon color={look.iconColor} />
      </View>
      <Text color={look.textColor} fontSize={look.stepsFontSize} flexShrink={1}>
        {text}
      </Text>
    </Animated.View>
  )
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 6 },
  icon: { height: 24, justifyContent: 'center' },
})
