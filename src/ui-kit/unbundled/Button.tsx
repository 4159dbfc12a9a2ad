import type { ReactNode } from 'react'
import { ActivityIndicator, Pressable, type PressableProps } from 'react-native'
import { SizableText } from '../primitives'
import { type KitViewStyle, resolveStyle } from '../style'

const heights = { $sm: 38, $md: 50, $lg: 58 }

type ButtonProps = KitViewStyle &
  Pick<PressableProps, 'onPress' | 'disabled' | 'testID'> & {
    children?: ReactNode
    size?: keyof typeof heights
    isLoading?: boolean
  }

/** A simple button, whose label is replaced by a spinner while it loads. */
export const Button = ({
  children,
  size = '$md',
  isLoading = false,
  onPress,
  disabled,
  testID,
  ...frame
}: ButtonProps) => (
  <Pressable
    role="button"
    {...{ onPress, disabled, testID }}
    aria-busy={isLoading}
    style={({ pressed }) =>
      resolveStyle({
        minHeight: heights[size],
        alignItems: 'center',
        justifyContent: 'center',
        paddingHorizontal: '$4',
        borderRadius: '$md',
        backgroundColor: pressed ? '$primary500' : '$primary',
        opacity: isLoading ? 0.7 : disabled ? 0.5 : 1,
        ...frame,
      })
    }
  >
    {isLoading ? (
      <ActivityIndicator color="white" />
    ) : (
      <SizableText size={size} color="$neutral100" fontWeight="bold">
        {children}
      </SizableText>
    )}
  </Pressable>
)
