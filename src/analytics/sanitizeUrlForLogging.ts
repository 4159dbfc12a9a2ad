import { isRecord } from '@/contract/readers'

const secretNames =
  'idToken|token|auth|password|secret|apiKey|api_key|accessToken|access_token|refreshToken|refresh_token|sessionId|session_id'
const secretPairs = new RegExp(`([?&](?:${secretNames})=)[^&]*`, 'gi')
const secretName = new RegExp(`^(?:${secretNames})$`, 'i')

const REDACTED = '[REDACTED]'

/** Replaces credentials in the query of a URL. */
export function sanitizeUrlForLogging(url: string) {
  try {
    return url.replace(secretPairs, `$1${REDACTED}`)
  } catch {
    return '[URL_SANITIZATION_FAILED]'
  }
}

function sanitizeValue(value: unknown): unknown {
  if (typeof value === 'string') return sanitizeUrlForLogging(value)
  if (Array.isArray(value)) return value.map(sanitizeValue)
  return isRecord(value) ? sanitizeParamsForLogging(value) : value
}

/** Replaces credentials in parsed query parameters, whose values can also be URLs. */
export const sanitizeParamsForLogging = (params: Record<string, unknown>): Record<string, unknown> =>
  Object.fromEntries(
    Object.entries(params).map(([name, value]) => [
      name,
      secretName.test(name) ? REDACTED : sanitizeValue(value),
    ]),
  )
