/*
 * A pressable area that turns translucent while it is pressed.
 */
import type { ReactNode } from 'react'
import { Pressable, type PressableProps, type StyleProp, type ViewStyle } from 'react-native'
import { TouchArea } from '@/platform/ui/touchArea'

export type PressableOpacityProps = Omit<PressableProps, 'style' | 'children'> & {
  style?: StyleProp<ViewStyle>
  children?: ReactNode
  activeOpacity?: number
}

/**
 * The pressed opacity comes last, so it overrides an opacity in `style`. `hitSlop` goes to both
 * the `Pressable` and the `TouchArea`.
 */
export const PressableOpacity = ({
  activeOpacity = 0.3,
  style,
  children,
  ...props
}: PressableOpacityProps) => (
  <Pressable role="button" {...props} style={({ pressed }) => [style, pressed && { opacity: activeOpacity }]}>
    <TouchArea hitSlop={props.hitSlop} />
    {children}
  </Pressable>
)
