import type { ReactNode, Ref } from 'react'
import { Pressable, type PressableProps, type StyleProp, type View, type ViewStyle } from 'react-native'
import { TouchArea } from '@/platform/ui/touchArea'

export type PressableOpacityProps = Omit<PressableProps, 'style' | 'children'> & {
  ref?: Ref<View>
  style?: StyleProp<ViewStyle>
  children?: ReactNode
  activeOpacity?: number
}

export function PressableOpacity({
  style,
  activeOpacity = 0.3,
  hitSlop = 10,
  children,
  ...props
}: PressableOpacityProps) {
  const isPressable = Boolean(props.onPress || props.onLongPress)
  return (
    <Pressable
      hitSlop={hitSlop}
      role={isPressable ? 'button' : undefined}
      {...props}
      style={({ pressed }) => [style, { opacity: pressed && isPressable ? activeOpacity : 1 }]}
    >
      {isPressable && <TouchArea hitSlop={hitSlop} />}
      {children}
    </Pressable>
  )
}
