import { Switch as PlatformSwitch, type SwitchProps } from 'react-native'
import { colors } from './colors'

// react-native-web ignores `thumbColor` while the switch is on, and uses this colour instead.
const onWeb = { activeThumbColor: colors.dark.white }

export const Switch = (props: SwitchProps) => (
  <PlatformSwitch
    trackColor={{ false: colors.dark.grey.normal, true: colors.dark.accent.pink }}
    thumbColor={colors.dark.white}
    {...onWeb}
    {...props}
  />
)
