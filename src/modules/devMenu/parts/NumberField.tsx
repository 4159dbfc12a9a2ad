import { colors } from '@/components/colors'
import { TextInput } from '@/components/TextInput'

type NumberFieldProps = {
  label: string
  placeholder?: string
  value: string
  onChange: (digits: string) => void
}

/** A text field that ignores everything except digits. */
export const NumberField = ({ label, placeholder, value, onChange }: NumberFieldProps) => (
  <TextInput
    inputMode="numeric"
    aria-label={label}
    placeholder={placeholder}
    value={value}
    onChangeText={(text) => onChange(text.replace(/\D/g, ''))}
    style={{ width: 100, borderColor: colors.dark.grey.light }}
  />
)
