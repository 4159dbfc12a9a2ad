import type { Ref } from 'react'
import { Pressable, type PressableProps, type StyleProp, type View, type ViewStyle } from 'react-native'

export type PressableOpacityProps = Omit<PressableProps, 'style'> & {
  ref?: Ref<View>
  style?: StyleProp<ViewStyle>
  /** Opacity while pressed. */
  activeOpacity?: number
}

export function PressableOpacity({ style, activeOpacity = 0.3, ...props }: PressableOpacityProps) {
  const isPressable = Boolean(props.onPress || props.onLongPress)
  return (
    <Pressable
      hitSlop={10}
      role={isPressable ? 'button' : undefined}
      {...props}
      style={({ pressed }) => [style, { opacity: pressed && isPressable ? activeOpacity : 1 }]}
    />
  )
}
