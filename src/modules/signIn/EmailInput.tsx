import type { TextInputProps } from 'react-native'
import { useTranslation } from '@/texts/useTranslation'
import { TextInput } from '@/ui-kit'

type EmailInputProps = Pick<
  TextInputProps,
  'value' | 'onChangeText' | 'onSubmitEditing' | 'returnKeyType' | 'submitBehavior'
>

/** On the purple background, the greys of the `ui-kit` would look green. */
export const fieldColors = {
  placeholderTextColor: '#FFFFFFA6',
  style: { backgroundColor: '#FFFFFF14', borderColor: '#FFFFFF33' },
}

export function EmailInput(props: EmailInputProps) {
  const { t } = useTranslation()
  return (
    <TextInput
      {...fieldColors}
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
