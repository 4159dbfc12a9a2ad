import type { ReactNode } from 'react'
import type { StyleProp, ViewStyle } from 'react-native'
import Animated, { FadeIn, FadeOut } from 'react-native-reanimated'

type FadeProps = { isVisible: boolean; style?: StyleProp<ViewStyle>; children: ReactNode }

export const FADE_MS = 200

/** Fades its children in and out, and unmounts them while they are hidden. */
export function Fade({ isVisible, style, children }: FadeProps) {
  if (!isVisible) return null
  return (
    <Animated.View
      entering={FadeIn.duration(FADE_MS)}
      exiting={FadeOut.duration(FADE_MS)}
      style={style}
      pointerEvents="box-none"
    >
      {children}
    </Animated.View>
  )
}
