import { useEffect, useRef, useState } from 'react'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { extractUserFromFirebaseUser, sendEmailVerification } from '@/modules/account'
import { adjustService } from '@/modules/attribution'
import {
  marketingChannelSubscribeStatus,
  useSubscribeToMarketingEmailsMutation,
} from '@/modules/notifications'
import { flushProgress } from '@/modules/series'
import type { SignInUser } from '@/platform/signIn/signIn'
import { CancelledSignIn, type SocialProvider } from '@/platform/signIn/signInProviders.types'
import { useUser } from '@/state/hooks'
import { setSubscribedToMarketingEmails } from '@/state/slices/persistedLocalDataSlice'
import { setUser } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { i18n } from '@/texts/i18n'
import { mapFirebaseAuthErrorToTranslationMessage, toPlainError } from './authErrors'
import { authenticators } from './authenticators'
import { handleLoginSideEffects } from './handleLoginSideEffects'

/**
 * The sign-in provider may also return "auth/invalid-credential" for an unknown address, so that it doesn't reveal
 * which addresses have an account.
 */
const wrongPasswordCodes = ['auth/wrong-password', 'auth/invalid-credential']

const byEmail = { provider: 'email' }

async function reportNewAccount(email: string | null, errorName: string) {
  try {
    if (email) await adjustService.setGlobalPartnerParams({ em: email })
  } catch (error) {
    sendErrorToSentry({ name: errorName, error })
  }
  await adjustService.trackEvent('user_registered')
}

interface SignInFlowsProps {
  onLoggedIn: () => void
  onSignedUp: () => void
}

/**
 * Returns the handlers for logins and sign-ups.
 *
 * After a sign-up the viewer's id is the same, so the sign-in provider reports no change, and this hook stores the user.
 * After a login, `handleAuthState` does.
 */
export function useSignInFlows({ onLoggedIn, onSignedUp }: SignInFlowsProps) {
  const { userId, hasProviderIdentity } = useUser()
  const subscribe = useSubscribeToMarketingEmailsMutation()
  const [isBusy, setIsBusy] = useState(false)
  const isRunning = useRef(false)
  const [errorMessage, setErrorMessage] = useState('')

  // Send unsent progress now, because a login only transfers progress that the service has already stored.
  useEffect(() => void flushProgress(), [])

  const storeUser = async (user: SignInUser) =>
    void store.dispatch(setUser(await extractUserFromFirebaseUser(user)))

  /** Ignores further calls while one is running: buttons behind the loader can still be pressed with the keyboard. */
  async function runExclusively(flow: () => Promise<void>) {
    if (isRunning.current) return
    isRunning.current = true
    setIsBusy(true)
    // Clear the message first, or a second failure with the same message would not be shown again.
    setErrorMessage('')
    try {
      await flow()
    } finally {
      isRunning.current = false
      setIsBusy(false)
    }
  }

  function showLoginError(error: unknown) {
    const { code } = toPlainError(error)
    const isOffline = code === 'auth/network-request-failed'
    setErrorMessage(i18n.t(isOffline ? `profile:${code}` : 'errors:something_went_wrong'))
  }

  /** True if an earlier sign-up succeeded but its response was lost. Then this login has to complete the sign-up. */
  const isUnfinishedSignUp = (user: SignInUser) => user.uid === userId && !hasProviderIdentity

  /**
   * Transfers an anonymous viewer's data to the account. If that fails, the viewer stays signed in and the transfer is
   * retried later.
   */
  async function transferDataTo(user: SignInUser, errorName: string) {
    if (user.uid === userId) return storeUser(user)
    if (hasProviderIdentity) return
    try {
      await handleLoginSideEffects({ anonymousUserId: userId, accountId: user.uid })
    } catch (error) {
      sendErrorToSentry({ name: errorName, error })
    }
  }

  async function updateMarketingSubscription({ subscribeIfUndecided }: { subscribeIfUndecided: boolean }) {
    const status = await marketingChannelSubscribeStatus().catch(() => undefined)
    if (status === 'yes') store.dispatch(setSubscribedToMarketingEmails({ subscribe: true }))
    if (status === 'empty' && subscribeIfUndecided) subscribe({ body: { subscribe: true } })
  }

  async function signInWith(provider: SocialProvider) {
    try {
      const { action, user } = await authenticators.signInOrSignupWithLinking(provider)
      trackInfo('sign-in_completed', { provider, action })
      const isNew = action === 'signUpWithLinking' || isUnfinishedSignUp(user)
      if (isNew) {
        await storeUser(user)
        void reportNewAccount(user.email, 'SetGlobalPartnerParamsErrorOnUserRegistered')
      } else {
        await transferDataTo(user, 'LoginSideEffectsErrorInSocialLogin')
      }
      void sendEmailVerification({ resend: false, email: user.email })
      void updateMarketingSubscription({ subscribeIfUndecided: true })
      if (isNew) onSignedUp()
      else onLoggedIn()
    } catch (error) {
      if (error instanceof CancelledSignIn) return
      showLoginError(error)
      sendErrorToSentry({ name: 'SocialLoginError', error, context: { extra: { provider } } })
    }
  }

  async function completeSignUp(user: SignInUser) {
    await storeUser(user)
    void reportNewAccount(user.email, 'AdjustSetGlobalPartnerParamsError')
    void sendEmailVerification({ resend: false, email: user.email })
    subscribe({ body: { subscribe: true } })
    onSignedUp()
  }

  async function signUp(email: string, password: string) {
    trackInfo('sign-up_started', byEmail)
    try {
      const user = await authenticators.email.signUp(email, password)
      trackInfo('sign-up_completed', byEmail)
      await completeSignUp(user)
    } catch (error) {
      const plainError = toPlainError(error)
      trackInfo('sign-up_errored', byEmail)
      trackInfo('sign-up_errored_error', { ...byEmail, error: plainError })
      sendErrorToSentry({ name: 'EmailSignupError', error })
      setErrorMessage(mapFirebaseAuthErrorToTranslationMessage(plainError))
    }
  }

  async function logIn(email: string, password: string) {
    trackInfo('sign-in_started', byEmail)
    try {
      const user = await authenticators.email.login(email, password)
      trackInfo('sign-in_completed', byEmail)
      if (isUnfinishedSignUp(user)) return await completeSignUp(user)
      await transferDataTo(user, 'LoginSideEffectsErrorInEmailLogin')
      void sendEmailVerification({ resend: false, email: user.email })
      void updateMarketingSubscription({ subscribeIfUndecided: false })
      onLoggedIn()
    } catch (error) {
      const { code = '' } = toPlainError(error)
      if (wrongPasswordCodes.includes(code)) {
        setErrorMessage(i18n.t('profile:auth/wrong-password'))
      } else {
        showLoginError(error)
        sendErrorToSentry({ name: 'EmailLoginError', error })
      }
    }
  }

  async function enterWithEmail(email: string, password: string) {
    const isFree = await authenticators.email.isEmailAvailable(email)
    trackInfo('sign-in_email_check', { email, isFree })
    await (isFree ? signUp(email, password) : logIn(email, password))
  }

  /** Resolves to an error message, or to undefined on success. */
  async function handleForgetPassword(email: string) {
    try {
      await authenticators.email.forgetPassword(email)
      return undefined
    } catch (error) {
      sendErrorToSentry({ name: 'ForgetPasswordError', error, context: { extra: { email } } })
      return mapFirebaseAuthErrorToTranslationMessage(toPlainError(error))
    }
  }

  return {
    isBusy,
    errorMessage,
    clearErrorMessage: () => setErrorMessage(''),
    handleSocialLogin: (provider: SocialProvider) => runExclusively(() => signInWith(provider)),
    handleEmailLogin: (email: string, password: string) =>
      runExclusively(() => enterWithEmail(email, password)),
    handleForgetPassword,
  }
}
