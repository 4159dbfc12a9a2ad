import { api } from '@/client/serviceClient'
import { signIn } from '@/client/signIn'
import { ensureDeviceIsSaved } from '@/modules/account'
import { askProvider } from '@/platform/signIn/signInProviders'
import type { SocialProvider } from '@/platform/signIn/signInProviders.types'
import { appConfigVariables, forThisEnvironment } from '@/state/configuration'

const { firebaseWebClientId, firebaseIosClientId, authEmulator } = appConfigVariables

/** Everything that the screen asks of the identity provider. A failure is an error with a `code`. */
export const authenticators = {
  /** Rejects with a `CancelledSignIn` when the viewer thinks better of it. */
  signInOrSignupWithLinking: async (provider: SocialProvider) =>
    signIn.linkOrSignIn(
      await askProvider(provider, {
        webClientId: forThisEnvironment(firebaseWebClientId),
        iosClientId: forThisEnvironment(firebaseIosClientId),
        emulator: authEmulator,
      }),
      ensureDeviceIsSaved,
    ),
  email: {
    /** Asked of the service, as the provider hides it. Without an answer the login tells what is wrong. */
    async isEmailAvailable(email: string) {
      const request = api.v3.user.isEmailAvailable.mutate({ body: { email } })
      const answer = await request.catch(() => undefined)
      return answer?.status === 200 && answer.body.isEmailAvailable
    },
    /** The current user keeps their id. */
    signUp: signIn.linkEmail,
    async login(email: string, password: string) {
      await ensureDeviceIsSaved()
      return signIn.signInWithEmail(email, password)
    },
    forgetPassword: signIn.sendPasswordReset,
  },
}
