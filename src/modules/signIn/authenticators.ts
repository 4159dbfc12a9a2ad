import { api } from '@/client/serviceClient'
import { signIn } from '@/client/signIn'
import { ensureDeviceIsSaved } from '@/modules/account'
import { chooseAccount } from '@/platform/signIn/signInProviders'
import type { SocialProvider } from '@/platform/signIn/signInProviders.types'
import { appConfigVariables, forThisEnvironment } from '@/state/configuration'

const { firebaseWebClientId, firebaseIosClientId, authEmulator } = appConfigVariables

/** The methods reject with the sign-in provider's errors, which have a `code`. */
export const authenticators = {
  /** Rejects with a `CancelledSignIn` if the viewer closes the login window of the social provider. */
  signInOrSignupWithLinking: async (provider: SocialProvider) =>
    signIn.linkOrSignIn(
      await chooseAccount(provider, {
        webClientId: forThisEnvironment(firebaseWebClientId),
        iosClientId: forThisEnvironment(firebaseIosClientId),
        emulator: authEmulator,
      }),
      ensureDeviceIsSaved,
    ),
  email: {
    /**
     * Asks the main service, because the sign-in provider doesn't reveal which addresses have an account. Never rejects:
     * without a response it returns false, so that a login is tried.
     */
    async isEmailAvailable(email: string) {
      const request = api.v3.user.isEmailAvailable.mutate({ body: { email } })
      const response = await request.catch(() => undefined)
      return response?.status === 200 && response.body.isEmailAvailable
    },
    /** Adds the email to the current user, whose id stays the same. */
    signUp: signIn.linkEmail,
    async login(email: string, password: string) {
      await ensureDeviceIsSaved()
      return signIn.signInWithEmail(email, password)
    },
    forgetPassword: signIn.sendPasswordReset,
  },
}
