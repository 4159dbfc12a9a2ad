import { signIn } from '@/client/signIn'
import { askProvider } from '@/platform/signInProviders'
import type { SocialProvider } from '@/platform/signInProviders.types'
import { appConfigVariables, forThisEnvironment } from '@/state/configuration'

const { firebaseWebClientId, firebaseIosClientId, authEmulator } = appConfigVariables

/** Everything that the screen asks of the identity provider. A failure is an error with a `code`. */
export const authenticators = {
  /** Rejects with a message that contains "user canceled" when the viewer thinks better of it. */
  signInOrSignupWithLinking: async (provider: SocialProvider) =>
    signIn.linkOrSignIn(
      await askProvider(provider, {
        webClientId: forThisEnvironment(firebaseWebClientId),
        iosClientId: forThisEnvironment(firebaseIosClientId),
        emulator: authEmulator,
      }),
    ),
  email: {
    isEmailAvailable: (email: string) => signIn.isEmailAvailable(email).catch(() => false),
    /** The current user keeps their id. */
    signUp: signIn.linkEmail,
    login: signIn.signInWithEmail,
    forgetPassword: signIn.sendPasswordReset,
  },
}
