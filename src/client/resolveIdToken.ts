import type { SignInUser } from '@/platform/signIn/signIn'
import { signIn } from './signIn'

const TOLERATED_EXPIRY_MS = 30_000

const pendingRenewals = new Map<SignInUser, Promise<string | undefined>>()
/**
 * The last renewed token. It is used even if it seems to have expired: then the device clock is ahead, and renewing the
 * token again would not help.
 */
let renewedToken: string | undefined

async function renew(user: SignInUser) {
  try {
    renewedToken = (await signIn.idToken(user, true)).token
    return renewedToken
  } catch {
    // The account may have been deleted on another device. If so, this signs the viewer out.
    void signIn.signOutIfAccountIsGone()
    return undefined
  } finally {
    pendingRenewals.delete(user)
  }
}

/** Concurrent callers share one renewal. */
function renewTokenOf(user: SignInUser) {
  const renewal = pendingRenewals.get(user) ?? renew(user)
  pendingRenewals.set(user, renewal)
  return renewal
}

/** Call this after the service has refused a token. Resolves to false if the sign-in provider returns no new token. */
export async function renewIdToken() {
  const user = signIn.currentUser()
  return user !== null && (await renewTokenOf(user)) !== undefined
}

/** Returns a valid token for the user, or undefined if the sign-in provider fails. */
export async function resolveIdToken(user: SignInUser) {
  try {
    const { token, expiresAt } = await signIn.idToken(user)
    if (token === renewedToken || Date.now() - expiresAt <= TOLERATED_EXPIRY_MS) return token
    return await renewTokenOf(user)
  } catch {
    return undefined
  }
}
