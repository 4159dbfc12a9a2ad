import { i18n } from '@/texts/i18n'
import type { TextKey } from '@/texts/keys'

export interface AuthError {
  code?: string
  name: string
  message: string
}

/** Whatever was thrown, without the tokens and requests that the provider's errors carry along. */
export function toPlainError(error: unknown): AuthError {
  if (!(error instanceof Error)) return { name: 'Error', message: String(error) }
  const { name, message } = error
  return 'code' in error ? { code: String(error.code), name, message } : { name, message }
}

/** What the viewer reads, in the language of the moment. Most of the provider's codes would tell them nothing. */
export function mapFirebaseAuthErrorToTranslationMessage({ code }: AuthError) {
  const text = code && i18n.t(`profile:${code}` as TextKey)
  // A key without a text comes back as it is.
  return !text || text === code ? i18n.t('errors:something_went_wrong') : text
}
