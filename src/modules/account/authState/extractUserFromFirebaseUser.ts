import { signIn } from '@/client/signIn'
import type { SignInUser } from '@/platform/signIn/signIn'

/**
 * Creates the user record for the store. `backupIdToken` is empty if the token can't be loaded, for example offline.
 */
export async function extractUserFromFirebaseUser(user: SignInUser) {
  const token = await signIn.idToken(user).catch(() => undefined)
  return {
    userId: user.uid,
    email: user.email || null,
    providerId: user.providerId,
    // Copied, because the SDK could change its own objects.
    providerData: user.providerData.map((identity) => ({ ...identity })),
    photoURL: user.photoURL,
    metadata: { creationTime: user.metadata.creationTime, lastSignInTime: user.metadata.lastSignInTime },
    // Set even if undefined, to overwrite the name of the previous user.
    displayName: user.displayName || user.providerData[0]?.displayName || user.email || undefined,
    backupIdToken: token?.token ?? '',
  }
}
