import { signIn } from './signIn'

const TOLERATED_EXPIRY_MS = 30_000

let renewal: Promise<boolean> | undefined
/** By this device's clock it may seem to have expired, too. */
let renewedToken: string | undefined

async function renew(user: NonNullable<ReturnType<typeof signIn.currentUser>>) {
  try {
    renewedToken = (await signIn.idToken(user, true)).token
    return true
  } catch {
    // Whose account was deleted on another device gives way to a new viewer.
    void signIn.isAccountGone()
    return false
  }
}

/** Asks the provider for another token than the one that was refused; callers at the same time share it. */
export function renewIdToken() {
  const user = signIn.currentUser()
  if (!user) return Promise.resolve(false)
  renewal ??= renew(user).finally(() => {
    renewal = undefined
  })
  return renewal
}

/** The bearer token for a request; none without a user, or when the provider can't tell it. */
export async function resolveIdToken() {
  const user = signIn.currentUser()
  if (!user) return undefined
  try {
    const { token, expiresAt } = await signIn.idToken(user)
    if (token === renewedToken || Date.now() - expiresAt <= TOLERATED_EXPIRY_MS) return token
    return (await renewIdToken()) ? renewedToken : undefined
  } catch {
    return undefined
  }
}
