import { signIn } from './signIn'

const TOLERATED_EXPIRY_MS = 30_000

let renewal: Promise<boolean> | undefined

/** Asks the provider for another token than the one that was refused; callers at the same time share it. */
export function renewIdToken() {
  const user = signIn.currentUser()
  if (!user) return Promise.resolve(false)
  renewal ??= signIn
    .idToken(user, true)
    .then(
      () => true,
      () => false,
    )
    .finally(() => {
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
    if (Date.now() - expiresAt <= TOLERATED_EXPIRY_MS) return token
    return (await signIn.idToken(user, true)).token
  } catch {
    return undefined
  }
}
