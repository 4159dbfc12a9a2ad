import { useEffect, useState } from 'react'
import { emailHasValidFormat } from './emailHasValidFormat'

const emptyFields = { email: '', password: '', forgetPasswordEmail: '' }

const isLongEnough = (text: string) => text.length > 3
const isEmail = (text: string) => isLongEnough(text) && emailHasValidFormat(text)

/** Returns the fields as the viewer typed them, and their trimmed values. */
export function useSignIn({ topLevelErrorMessage }: { topLevelErrorMessage: string }) {
  const [fields, setFields] = useState(emptyFields)
  const [errorMessage, setErrorMessage] = useState(topLevelErrorMessage)
  useEffect(() => setErrorMessage(topLevelErrorMessage), [topLevelErrorMessage])

  const email = fields.email.trim()
  const password = fields.password.trim()
  const forgetPasswordEmail = fields.forgetPasswordEmail.trim()
  return {
    fields,
    email,
    password,
    forgetPasswordEmail,
    canLoginByEmail: isEmail(email) && isLongEnough(password),
    canResetPassword: isEmail(forgetPasswordEmail),
    errorMessage,
    setErrorMessage,
    setFieldState({ key, value }: { key: keyof typeof emptyFields; value: string }) {
      setFields((current) => ({ ...current, [key]: value }))
      setErrorMessage('')
    },
    reset() {
      setFields(emptyFields)
      setErrorMessage('')
    },
  }
}

export type SignInForm = ReturnType<typeof useSignIn>
