import { Switch as PlatformSwitch, type SwitchProps } from 'react-native'
import { colors } from './colors'

// Browsers draw the thumb of a switch that is on in a colour of its own.
const onWeb = { activeThumbColor: colors.dark.white }

export const Switch = (props: SwitchProps) => (
  <PlatformSwitch
    trackColor={{ false: colors.dark.grey.normal, true: colors.dark.accent.pink }}
    thumbColor={colors.dark.white}
    {...onWeb}
    {...props}
  />
)
