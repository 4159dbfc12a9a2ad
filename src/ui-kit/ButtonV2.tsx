/*
 * Fills a `ButtonFrame` with a spinner, icons and a label that match the button's type. `colorsOf`
 * supplies the colours for these parts, while the frame looks up its own from the same `type`.
 * Loading adds the spinner beside the content and marks the frame as busy, which makes it ignore
 * presses.
 */
import { cloneElement, isValidElement, type ReactElement, type ReactNode } from 'react'
import { ActivityIndicator } from 'react-native'
import { ButtonFrame, type ButtonFrameProps } from './ButtonFrame'
import { BUTTON_ICON_SIZE, type ButtonSize, colorsOf } from './buttonTypes'
import { Icon } from './Icon'
import type { IconName } from './icons'
import { SizableText, type SizableTextProps } from './primitives'
import { resolveColor } from './style'

interface IconLook {
  color: string
  size: number
}
type ButtonIcon =
  ReactElement<Partial<IconLook> & { width?: number; height?: number }> | ((look: IconLook) => ReactNode)

export type ButtonV2Props = Omit<ButtonFrameProps, 'buttonSize' | 'aria-busy'> & {
  size?: ButtonSize
  loading?: boolean
  /** If this is an element, it gets the button's icon size and colour as props. */
  icon?: ButtonIcon
  /**
   * Follows the same rules as `icon`, but is drawn after the label.
   */
  iconAfter?: ButtonIcon
  iconName?: IconName
  iconAfterName?: IconName
  textProps?: SizableTextProps
  /** Rendered behind the label and icons. */
  shimmerComponent?: ReactNode
}

/**
 * `icon` takes precedence over `name`. A function receives the colour as it stands in
 * `buttonTypes`, possibly a token name such as "$neutral100", and has to resolve it itself.
 */
function drawIcon(icon: ButtonIcon | undefined, name: IconName | undefined, look: IconLook) {
  if (typeof icon === 'function') return icon(look)
  const { size } = look
  if (isValidElement(icon)) {
    // Replaces any size and colour the element already has. The colour is resolved because the
    // element may not know the kit's tokens.
    return cloneElement(icon, { width: size, height: size, size, color: resolveColor(look.color) })
  }
  return name && <Icon name={name} {...look} />
}

export function ButtonV2({
  children,
  size = '$md',
  type = '$primary',
  loading = false,
  disabled = false,
  icon,
  iconAfter,
  iconName,
  iconAfterName,
  textProps,
  shimmerComponent,
  ...frame
}: ButtonV2Props) {
  const colors = colorsOf(type)
  const look = { color: colors.label, size: BUTTON_ICON_SIZE }
  // This type has a 16 point label at every button size. The exact comparison leaves out
  // `$pinkRebrandCancel`, whose label follows `size`.
  const isRebrand = type === '$pinkRebrand'
  return (
    <ButtonFrame buttonSize={size} type={type} disabled={disabled} aria-busy={loading} {...frame}>
      {shimmerComponent}
      {loading && <ActivityIndicator color={resolveColor(colors.spinner)} />}
      {drawIcon(icon, iconName, look)}
      {children !== undefined && (
        <SizableText
          size={isRebrand ? '$lg' : size}
          color={(disabled && colors.disabled?.label) || colors.label}
          fontWeight={isRebrand ? '600' : 'bold'}
          flexShrink={1}
          textAlign="center"
          {...textProps}
        >
          {children}
        </SizableText>
      )}
      {drawIcon(iconAfter, iconAfterName, look)}
    </ButtonFrame>
  )
}
