import { cloneElement, isValidElement, type ReactElement, type ReactNode } from 'react'
import {
  ActivityIndicator,
  type GestureResponderEvent,
  Pressable,
  type PressableProps,
  type StyleProp,
  type ViewStyle,
} from 'react-native'
import {
  BUTTON_ICON_SIZE,
  type ButtonSize,
  type ButtonType,
  buttonSizes,
  colorsOf,
  shapeOf,
} from './buttonTypes'
import type { IconName } from './customIcons'
import { Icon } from './Icon'
import { SizableText, type SizableTextProps } from './primitives'
import { type KitViewStyle, resolveColor, resolveStyle } from './style'

interface IconLook {
  color: string
  size: number
}
type ButtonIcon =
  ReactElement<Partial<IconLook> & { width?: number; height?: number }> | ((look: IconLook) => ReactNode)

export type ButtonV2Props = KitViewStyle &
  Pick<PressableProps, 'aria-label' | 'testID'> & {
    children?: ReactNode
    size?: ButtonSize
    type?: ButtonType
    loading?: boolean
    rounded?: boolean
    disabled?: boolean
    style?: StyleProp<ViewStyle>
    /** An element is drawn in the button's own icon size and colour. */
    icon?: ButtonIcon
    iconAfter?: ButtonIcon
    iconName?: IconName
    iconAfterName?: IconName
    textProps?: SizableTextProps
    onPress?: (event: GestureResponderEvent) => void
    /** Lies beneath all else. */
    shimmerComponent?: ReactNode
  }

function drawIcon(icon: ButtonIcon | undefined, name: IconName | undefined, look: IconLook) {
  if (typeof icon === 'function') return icon(look)
  const { size } = look
  if (isValidElement(icon)) {
    return cloneElement(icon, { width: size, height: size, size, color: resolveColor(look.color) })
  }
  return name && <Icon name={name} {...look} />
}

export function ButtonV2({
  children,
  size = '$md',
  type = '$primary',
  loading = false,
  rounded = false,
  disabled = false,
  style,
  icon,
  iconAfter,
  iconName,
  iconAfterName,
  textProps,
  onPress,
  shimmerComponent,
  testID,
  'aria-label': label,
  ...frame
}: ButtonV2Props) {
  const colors = colorsOf(type)
  const look = { color: colors.label, size: BUTTON_ICON_SIZE }
  const textColor = (disabled && colors.disabled?.label) || colors.label
  const isRebrand = type === '$pinkRebrand'

  /** A browser tells of a pointer above the button, too. */
  const backgroundOf = ({ pressed, hovered }: { pressed: boolean; hovered?: boolean }) => {
    if (disabled) return colors.disabled?.background ?? colors.background
    return (pressed && colors.pressed) || (hovered && colors.hover) || colors.background
  }

  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-busy={loading}
      testID={testID}
      disabled={disabled || loading}
      onPress={onPress}
      style={(state) => [
        resolveStyle({
          flexDirection: 'row',
          alignItems: 'center',
          justifyContent: 'center',
          gap: '$2',
          overflow: 'hidden',
          borderWidth: colors.border ? 1 : 0,
          borderColor: colors.border,
          backgroundColor: backgroundOf(state),
          ...buttonSizes[size],
          ...shapeOf(type),
          ...(rounded && { borderRadius: '$full' }),
          ...frame,
        }),
        style,
      ]}
    >
      {shimmerComponent}
      {loading && <ActivityIndicator color={resolveColor(colors.spinner)} />}
      {drawIcon(icon, iconName, look)}
      {children !== undefined && (
        <SizableText
          size={isRebrand ? '$lg' : size}
          color={textColor}
          fontWeight={isRebrand ? '600' : 'bold'}
          numberOfLines={1}
          {...textProps}
        >
          {children}
        </SizableText>
      )}
      {drawIcon(iconAfter, iconAfterName, look)}
    </Pressable>
  )
}
