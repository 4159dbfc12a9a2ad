import { StyleSheet, View } from 'react-native'
import Animated from 'react-native-reanimated'
import { Fireflies } from './Fireflies'
import { StepsLoader, type StepsLoaderProps } from './StepsLoader'

type FirefliesLoaderProps = Omit<StepsLoaderProps, 'titleFontSize' | 'stepsFontSize' | 'autoWidth'> &
  Partial<StepsLoaderProps> & { fireflyColor: string }

const fadeIn = {
  animationName: { from: { opacity: 0 } },
  animationDuration: 200,
  animationTimingFunction: 'ease-in-out',
} as const

/** Full-screen loader with drifting lights and a list of steps that are checked off one by one. */
export const FirefliesLoader = ({
  fireflyColor,
  titleFontSize = 20,
  stepsFontSize = 16,
  autoWidth = false,
  ...steps
}: FirefliesLoaderProps) => (
  <Animated.View style={[styles.loader, fadeIn]}>
    <Fireflies color={fireflyColor} />
    <View style={styles.steps}>
      <StepsLoader
        {...steps}
        titleFontSize={titleFontSize}
        stepsFontSize={stepsFontSize}
        autoWidth={autoWidth}
      />
    </View>
  </Animated.View>
)

const styles = StyleSheet.create({
  loader: { ...StyleSheet.absoluteFill, overflow: 'hidden', pointerEvents: 'none' },
  steps: { flex: 1, justifyContent: 'center', alignItems: 'center', paddingHorizontal: 24 },
})
