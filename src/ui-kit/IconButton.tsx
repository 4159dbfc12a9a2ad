/*
 * Makes an icon pressable, with a touch area larger than the icon.
 */
import { Icon, type IconProps } from './Icon'
import { PressableOpacity, type PressableOpacityProps } from './PressableOpacity'

type IconButtonProps = IconProps & {
  onPress?: () => void
  disabled?: boolean
  testID?: string
  /** Overrides the props of the pressable area. */
  wrapperProps?: PressableOpacityProps
}

/**
 * `wrapperProps` replaces the defaults before it, including the whole `style`, but not `testID`,
 * which is set after it.
 */
export const IconButton = ({ onPress, disabled = false, testID, wrapperProps, ...icon }: IconButtonProps) => (
  <PressableOpacity
    hitSlop={12}
    style={{ padding: 4 }}
    onPress={onPress}
    disabled={disabled}
    {...wrapperProps}
    testID={testID}
  >
    <Icon {...icon} />
  </PressableOpacity>
)
