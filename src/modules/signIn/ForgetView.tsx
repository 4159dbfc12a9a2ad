import { useState } from 'react'
import { Keyboard } from 'react-native'
import { useTranslation } from '@/texts/useTranslation'
import { ButtonV2 } from '@/ui-kit'
import { EmailInput } from './EmailInput'
import { ErrorMessage } from './ErrorMessage'
import type { SignInForm } from './useSignIn'

interface ForgetViewProps {
  form: SignInForm
  /** Resolves to an error message, or to undefined on success. */
  onSubmit: (email: string) => Promise<string | undefined>
  onSent: () => void
}

export function ForgetView({ form, onSubmit, onSent }: ForgetViewProps) {
  const { t } = useTranslation()
  const { fields, forgetPasswordEmail, canResetPassword, errorMessage, setErrorMessage, setFieldState } = form
  const [isSending, setIsSending] = useState(false)

  async function submit() {
    if (!canResetPassword || isSending) return
    Keyboard.dismiss()
    setErrorMessage('')
    setIsSending(true)
    const failure = await onSubmit(forgetPasswordEmail)
    setIsSending(false)
    if (failure) setErrorMessage(failure)
    else onSent()
  }

  return (
    <>
      <EmailInput
        value={fields.forgetPasswordEmail}
        onChangeText={(value) => setFieldState({ key: 'forgetPasswordEmail', value })}
        onSubmitEditing={submit}
      />
      <ErrorMessage message={errorMessage} />
      <ButtonV2 disabled={!canResetPassword} loading={isSending} onPress={submit}>
        {t('authentication:reset_password')}
      </ButtonV2>
    </>
  )
}
