import { Box } from './Box'
import { type FeatherName, Icon } from './Icon'
import { Switch } from './Switch'
import { Text } from './Text'

interface SwitchRowProps {
  icon: FeatherName
  label: string
  isOn: boolean
  onChange: (isOn: boolean) => void
}

/** A row of a settings screen that turns a setting on or off. */
export const SwitchRow = ({ icon, label, isOn, onChange }: SwitchRowProps) => (
  <Box flexDirection="row" alignItems="center" gap={12}>
    <Icon family="Feather" name={icon} />
    <Text flex={1}>{label}</Text>
    <Switch value={isOn} onValueChange={onChange} aria-label={label} />
  </Box>
)
