import { i18n } from '@/texts/i18n'
import type { TextKey } from '@/texts/keys'

/** The identity provider's codes. */
const firebaseAuthErrorKeysLiterals = new Set(
  `claims-too-large email-already-exists id-token-expired id-token-revoked insufficient-permission internal-error
  invalid-argument invalid-claims invalid-continue-uri invalid-creation-time invalid-credential
  invalid-disabled-field invalid-display-name invalid-dynamic-link-domain invalid-email invalid-email-verified
  invalid-hash-algorithm invalid-hash-block-size invalid-hash-derived-key-length invalid-hash-key
  invalid-hash-memory-cost invalid-hash-parallelization invalid-hash-rounds invalid-hash-salt-separator
  invalid-id-token invalid-last-sign-in-time invalid-page-token invalid-password invalid-password-hash
  invalid-password-salt invalid-phone-number invalid-photo-url invalid-provider-data invalid-provider-id
  invalid-oauth-responsetype invalid-session-cookie-duration invalid-uid invalid-user-import
  maximum-user-count-exceeded missing-android-pkg-name missing-continue-uri missing-hash-algorithm
  missing-ios-bundle-id missing-uid missing-oauth-client-secret operation-not-allowed phone-number-already-exists
  project-not-found reserved-claims session-cookie-expired session-cookie-revoked too-many-requests
  uid-already-exists unauthorized-continue-uri user-not-found weak-password wrong-password email-already-in-use`
    .split(/\s+/)
    .map((name) => `auth/${name}`),
)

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

/** What the viewer reads, in the language of the moment. */
export function mapFirebaseAuthErrorToTranslationMessage({ code = '', name, message }: AuthError) {
  if (!firebaseAuthErrorKeysLiterals.has(code)) return `${name} // ${message}`
  const text = i18n.t(`profile:${code}` as TextKey)
  // A key without a text comes back as it is.
  return text === code ? i18n.t('errors:something_went_wrong') : text
}
