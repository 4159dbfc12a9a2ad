import { i18n } from '@/texts/i18n'
import type { TextKey } from '@/texts/keys'

export interface AuthError {
  code?: string
  name: string
  message: string
}

/** Copies only the safe fields, because the sign-in provider's errors also contain tokens. */
export function toPlainError(error: unknown): AuthError {
  if (!(error instanceof Error)) return { name: 'Error', message: String(error) }
  const { name, message } = error
  return 'code' in error ? { code: String(error.code), name, message } : { name, message }
}

/** Returns the translated message for the error's code, or a general message if there is no translation. */
export function mapFirebaseAuthErrorToTranslationMessage({ code }: AuthError) {
  const text = code && i18n.t(`profile:${code}` as TextKey)
  // If the translation is missing, `t` returns the key without its namespace.
  return !text || text === code ? i18n.t('errors:something_went_wrong') : text
}
