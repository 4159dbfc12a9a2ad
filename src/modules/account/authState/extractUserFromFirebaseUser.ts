import { signIn } from '@/client/signIn'
import type { SignInUser } from '@/platform/signIn/signIn'

/** The user record for the store. Without a network the token may be unreadable: it stays empty then. */
export async function extractUserFromFirebaseUser(user: SignInUser) {
  const token = await signIn.idToken(user).catch(() => undefined)
  return {
    userId: user.uid,
    email: user.email || null,
    providerId: user.providerId,
    // The provider's own objects don't belong into the store.
    providerData: user.providerData.map((identity) => ({ ...identity })),
    photoURL: user.photoURL,
    metadata: { creationTime: user.metadata.creationTime, lastSignInTime: user.metadata.lastSignInTime },
    // Present even when it has no value: the record of another user may still hold one.
    displayName: user.displayName || user.providerData[0]?.displayName || user.email || undefined,
    backupIdToken: token?.token ?? '',
  }
}
