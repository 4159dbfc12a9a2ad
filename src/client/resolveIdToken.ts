import type { SignInUser } from '@/platform/signIn'
import { signIn } from './signIn'

const TOLERATED_EXPIRY_MS = 30_000

/** Under way, by the user whose token it is. */
const renewals = new Map<SignInUser, Promise<string | undefined>>()
/** By this device's clock it may seem to have expired, too. */
let renewedToken: string | undefined

async function renew(user: SignInUser) {
  try {
    renewedToken = (await signIn.idToken(user, true)).token
    return renewedToken
  } catch {
    // Whose account was deleted on another device gives way to a new viewer.
    void signIn.signOutIfAccountIsGone()
    return undefined
  } finally {
    renewals.delete(user)
  }
}

/** Callers at the same time share it. */
function renewTokenOf(user: SignInUser) {
  const renewal = renewals.get(user) ?? renew(user)
  renewals.set(user, renewal)
  return renewal
}

/** Asks the provider for another token than the one that was refused. */
export async function renewIdToken() {
  const user = signIn.currentUser()
  return user !== null && (await renewTokenOf(user)) !== undefined
}

/** The user's bearer token for a request; none when the provider can't tell it. */
export async function resolveIdToken(user: SignInUser) {
  try {
    const { token, expiresAt } = await signIn.idToken(user)
    if (token === renewedToken || Date.now() - expiresAt <= TOLERATED_EXPIRY_MS) return token
    return await renewTokenOf(user)
  } catch {
    return undefined
  }
}
