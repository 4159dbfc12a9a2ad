const secretNames =
  'idToken|token|auth|password|secret|apiKey|api_key|accessToken|access_token|refreshToken|refresh_token|sessionId|session_id'
const secretPairs = new RegExp(`([?&](?:${secretNames})=)[^&]*`, 'gi')
const secretName = new RegExp(`^(?:${secretNames})$`, 'i')

const REDACTED = '[REDACTED]'

/** Addresses go into events without the credentials in their query. */
export function sanitizeUrlForLogging(url: string) {
  try {
    return url.replace(secretPairs, `$1${REDACTED}`)
  } catch {
    return '[URL_SANITIZATION_FAILED]'
  }
}

/** The same for a query that has been read already; one of its values may be an address, too. */
export function sanitizeParamsForLogging(params: Record<string, string | string[]>) {
  const sanitize = (value: string | string[]) =>
    Array.isArray(value) ? value.map(sanitizeUrlForLogging) : sanitizeUrlForLogging(value)
  const entries = Object.entries(params)
  return Object.fromEntries(
    entries.map(([name, value]) => [name, secretName.test(name) ? REDACTED : sanitize(value)]),
  )
}
