import type { TextInputProps } from 'react-native'
import { useTranslation } from '@/texts/useTranslation'
import { TextInput } from '@/ui-kit'

type EmailInputProps = Pick<
  TextInputProps,
  'value' | 'onChangeText' | 'onSubmitEditing' | 'returnKeyType' | 'submitBehavior'
>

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
