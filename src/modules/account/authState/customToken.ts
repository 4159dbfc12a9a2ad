import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { api, STARTUP_TIMEOUT_MS } from '@/client/serviceClient'
import { signIn } from '@/client/signIn'

export const reportSignInError = (error: unknown, message: string) =>
  sendErrorToSentry({ name: 'AuthStateChangedHandlerError', error, context: { extra: { message } } })

/** Only a clear refusal means that there is no such account (any more): whatever else fails may work in a moment. */
export type Refusal = 'refused' | 'unreachable'

const refusingErrors = ['auth/invalid-custom-token', 'auth/custom-token-mismatch', 'auth/user-disabled']

async function requestToken(userId: string): Promise<{ token: string } | Refusal> {
  try {
    const answer = await api.v1.user.getToken.query({ query: { userId }, timeoutMs: STARTUP_TIMEOUT_MS })
    if (answer.status === 200 && answer.body.token) return answer.body
    return answer.status === 404 ? 'refused' : 'unreachable'
  } catch (error) {
    reportSignInError(error, 'failed to get custom token')
    return 'unreachable'
  }
}

export async function getCustomToken(userId: string) {
  const answer = await requestToken(userId)
  return typeof answer === 'string' ? null : answer.token
}

/** When the provider has accepted the sign-in, its report of the new user follows. */
export async function tryCustomToken(userId: string): Promise<'signedIn' | Refusal> {
  const answer = await requestToken(userId)
  if (typeof answer === 'string') return answer
  trackInfo('auth-signed_in_with_custom_token', { userId })
  try {
    await signIn.signInWithCustomToken(answer.token)
    return 'signedIn'
  } catch (error) {
    reportSignInError(error, 'failed to sign with custom token - falling back to anonymous user')
    const { code } = error as { code?: string }
    return code && refusingErrors.includes(code) ? 'refused' : 'unreachable'
  }
}

export const logInWithCustomToken = async ({ userId }: { userId: string }) =>
  (await tryCustomToken(userId)) === 'signedIn'
