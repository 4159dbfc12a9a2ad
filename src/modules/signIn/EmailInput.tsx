import { useTranslation } from '@/texts/useTranslation'
import { TextInput } from '@/ui-kit'

interface EmailInputProps {
  value: string
  onChangeText: (text: string) => void
  onSubmitEditing?: () => void
}

/** The kit's greys turn green on the coloured ground. */
export const fieldLook = {
  placeholderTextColor: '#FFFFFFA6',
  style: { backgroundColor: '#FFFFFF14', borderColor: '#FFFFFF33' },
}

export function EmailInput(props: EmailInputProps) {
  const { t } = useTranslation()
  return (
    <TextInput
      {...fieldLook}
      {...props}
      autoFocus
      placeholder={t('authentication:email')}
      keyboardType="email-address"
      textContentType="username"
      autoComplete="email"
      autoCapitalize="none"
      autoCorrect={false}
    />
  )
}
