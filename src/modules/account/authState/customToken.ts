import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { api } from '@/client/serviceClient'
import { signIn } from '@/client/signIn'

export const reportSignInError = (error: unknown, message: string) =>
  sendErrorToSentry({ name: 'AuthStateChangedHandlerError', error, context: { extra: { message } } })

export async function getCustomToken(userId: string) {
  try {
    const answer = await api.v1.user.getToken.query({ query: { userId } })
    return answer.status === 200 ? answer.body.token : null
  } catch (error) {
    reportSignInError(error, 'failed to get custom token')
    return null
  }
}

/** True when the provider has accepted the sign-in; its report of the new user follows. */
export async function logInWithCustomToken({ userId }: { userId: string }) {
  const token = await getCustomToken(userId)
  if (!token) return false
  trackInfo('auth-signed_in_with_custom_token', { userId })
  try {
    await signIn.signInWithCustomToken(token)
    return true
  } catch (error) {
    reportSignInError(error, 'failed to sign with custom token - falling back to anonymous user')
    return false
  }
}
