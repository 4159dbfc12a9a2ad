import { Pressable, type PressableProps, type StyleProp, type ViewStyle } from 'react-native'

export type PressableOpacityProps = Omit<PressableProps, 'style'> & {
  style?: StyleProp<ViewStyle>
  /** While pressed. */
  activeOpacity?: number
}

export const PressableOpacity = ({ activeOpacity = 0.3, style, ...props }: PressableOpacityProps) => (
  <Pressable
    role="button"
    {...props}
    style={({ pressed }) => [style, pressed && { opacity: activeOpacity }]}
  />
)
