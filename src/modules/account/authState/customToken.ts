import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { api, STARTUP_TIMEOUT_MS } from '@/client/serviceClient'
import { signIn } from '@/client/signIn'

export const reportSignInError = (error: unknown, message: string) =>
  sendErrorToSentry({ name: 'AuthStateChangedHandlerError', error, context: { extra: { message } } })

/**
 * Why a sign-in has failed. "refused" means that the account doesn't exist any more. After "unreachable", a retry may
 * succeed.
 */
export type Refusal = 'refused' | 'unreachable'

const refusalCodes = ['auth/invalid-custom-token', 'auth/custom-token-mismatch', 'auth/user-disabled']

async function requestToken(userId: string): Promise<{ token: string } | Refusal> {
  try {
    const response = await api.v1.user.getToken.query({ query: { userId }, timeoutMs: STARTUP_TIMEOUT_MS })
    if (response.status === 200 && response.body.token) return response.body
    return response.status === 404 ? 'refused' : 'unreachable'
  } catch (error) {
    reportSignInError(error, 'failed to get custom token')
    return 'unreachable'
  }
}

export async function getCustomToken(userId: string) {
  const result = await requestToken(userId)
  return typeof result === 'string' ? null : result.token
}

/**
 * Signs in as this user. On success, the sign-in provider reports the user to `handleAuthState`, which updates the
 * store.
 */
export async function signInAs(userId: string): Promise<'signedIn' | Refusal> {
  const result = await requestToken(userId)
  if (typeof result === 'string') return result
  trackInfo('auth-signed_in_with_custom_token', { userId })
  try {
    await signIn.signInWithCustomToken(result.token)
    return 'signedIn'
  } catch (error) {
    reportSignInError(error, 'failed to sign with custom token - falling back to anonymous user')
    const { code } = error as { code?: string }
    return code && refusalCodes.includes(code) ? 'refused' : 'unreachable'
  }
}

export const logInWithCustomToken = async ({ userId }: { userId: string }) =>
  (await signInAs(userId)) === 'signedIn'
