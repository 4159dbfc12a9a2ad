const secretPairs =
  /([?&](?:idToken|token|auth|password|secret|apiKey|api_key|accessToken|access_token|refreshToken|refresh_token|sessionId|session_id)=)[^&]*/gi

/** Addresses go into events without the credentials in their query. */
export function sanitizeUrlForLogging(url: string) {
  try {
    return url.replace(secretPairs, '$1[REDACTED]')
  } catch {
    return '[URL_SANITIZATION_FAILED]'
  }
}
