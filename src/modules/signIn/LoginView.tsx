import { useRef } from 'react'
import { Keyboard, type TextInput } from 'react-native'
import { useTranslation } from '@/texts/useTranslation'
import { ButtonV2, PasswordInput } from '@/ui-kit'
import { EmailInput, fieldColors } from './EmailInput'
import { ErrorMessage } from './ErrorMessage'
import type { SignInForm } from './useSignIn'

interface LoginViewProps {
  form: SignInForm
  onSubmit: (email: string, password: string) => void
  onClearPassword: () => void
  onForgotPassword: () => void
}

/** Signs up viewers with a new email address, and logs in those who already have an account. */
export function LoginView({ form, onSubmit, onClearPassword, onForgotPassword }: LoginViewProps) {
  const { t } = useTranslation()
  const { fields, email, password, canLoginByEmail, errorMessage, setFieldState } = form

  const passwordField = useRef<TextInput>(null)

  function submit() {
    if (!canLoginByEmail) return
    Keyboard.dismiss()
    onSubmit(email, password)
  }

  return (
    <>
      <EmailInput
        value={fields.email}
        onChangeText={(value) => setFieldState({ key: 'email', value })}
        returnKeyType="next"
        submitBehavior="submit"
        onSubmitEditing={() => passwordField.current?.focus()}
      />
      <PasswordInput
        ref={passwordField}
        {...fieldColors}
        placeholder={t('authentication:password')}
        value={fields.password}
        onChangeText={(value) => {
          if (!value) onClearPassword()
          setFieldState({ key: 'password', value })
        }}
        onSubmitEditing={submit}
        textContentType="password"
        autoComplete="current-password"
        autoCapitalize="none"
        autoCorrect={false}
      />
      <ErrorMessage message={errorMessage} />
      <ButtonV2 disabled={!canLoginByEmail} onPress={submit}>
        {t('profile:next')}
      </ButtonV2>
      <ButtonV2 type="$contrast-ghost" onPress={onForgotPassword}>
        {t('authentication:forgot_password')}
      </ButtonV2>
    </>
  )
}
