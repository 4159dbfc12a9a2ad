import type { ReactNode } from 'react'
import { Pressable, type PressableProps, type StyleProp, type ViewStyle } from 'react-native'
import { type ButtonSize, type ButtonType, buttonSizes, colorsOf, shapeOf } from './buttonTypes'
import { type KitViewStyle, resolveStyle } from './style'

export type ButtonFrameProps = KitViewStyle &
  Pick<PressableProps, 'aria-label' | 'aria-busy' | 'testID' | 'onPress'> & {
    children?: ReactNode
    buttonSize?: ButtonSize
    type?: ButtonType
    rounded?: boolean
    /** Ignores presses. Buttons of some types look the same when they are disabled. */
    disabled?: boolean
    style?: StyleProp<ViewStyle>
  }

/** The frame of a button, without its content. */
export function ButtonFrame({
  children,
  buttonSize = '$lg',
  type = '$primary',
  rounded = false,
  disabled = false,
  style,
  onPress,
  testID,
  'aria-label': label,
  'aria-busy': isBusy,
  ...frame
}: ButtonFrameProps) {
  const colors = colorsOf(type)

  /** `hovered` is only set in browsers. */
  const backgroundOf = ({ pressed, hovered }: { pressed: boolean; hovered?: boolean }) => {
    if (disabled) return colors.disabled?.background ?? colors.background
    return (pressed && colors.pressed) || (hovered && colors.hover) || colors.background
  }

  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={isBusy}
      testID={testID}
      // A busy button ignores presses but isn't disabled, because a disabled button loses the keyboard focus.
      disabled={disabled}
      onPress={isBusy ? undefined : onPress}
      style={(state) => [
        resolveStyle({
          flexDirection: 'row',
          alignItems: 'center',
          justifyContent: 'center',
          gap: '$2',
          overflow: 'hidden',
          paddingVertical: '$1',
          borderWidth: colors.border ? 1 : 0,
          borderColor: colors.border,
          backgroundColor: backgroundOf(state),
          ...buttonSizes[buttonSize],
          ...shapeOf(type),
          ...(rounded && { borderRadius: '$full' }),
          ...frame,
        }),
        style,
      ]}
    >
      {children}
    </Pressable>
  )
}
