import { StyleSheet } from 'react-native'
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated'
import { colors } from '@/components/colors'

/** Hides the pages while the screen rotates. */
export const OrientationChangingOverlay = () => (
  <Animated.View
    entering={FadeIn.duration(100)}
    exiting={FadeOut.duration(500)}
    style={[StyleSheet.absoluteFill, { backgroundColor: colors.dark.black }]}
  />
)
