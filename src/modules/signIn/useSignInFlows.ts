import { useEffect, useRef, useState } from 'react'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { extractUserFromFirebaseUser, sendEmailVerification } from '@/modules/account'
import { adjustService } from '@/modules/attribution'
import {
  marketingChannelSubscribeStatus,
  useSubscribeToMarketingEmailsMutation,
} from '@/modules/notifications'
import { sendMissedProgress } from '@/modules/series'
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

/** A provider that hides which addresses it knows has one code for both. */
const wrongPasswordCodes = ['auth/wrong-password', 'auth/invalid-credential']

const byEmail = { provider: 'email' }

/** The viewer doesn't wait for it. */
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
 * Signing up keeps the viewer's id, which the identity provider doesn't report: it is recorded here. Logging in to an
 * existing account brings another id, and the handler of the provider's reports records that one.
 */
export function useSignInFlows({ onLoggedIn, onSignedUp }: SignInFlowsProps) {
  const { userId, hasProviderIdentity } = useUser()
  const subscribe = useSubscribeToMarketingEmailsMutation()
  const [isBusy, setIsBusy] = useState(false)
  const isRunning = useRef(false)
  const [errorMessage, setErrorMessage] = useState('')

  // The account takes over what the service knows of the viewer by then.
  useEffect(() => void sendMissedProgress(), [])

  const record = async (user: SignInUser) =>
    void store.dispatch(setUser(await extractUserFromFirebaseUser(user)))

  /** One at a time: the keyboard reaches what the loader covers. */
  async function runAlone(flow: () => Promise<void>) {
    if (isRunning.current) return
    isRunning.current = true
    setIsBusy(true)
    // The same failure must show its text again.
    setErrorMessage('')
    try {
      await flow()
    } finally {
      isRunning.current = false
      setIsBusy(false)
    }
  }

  function tellFailedLogin(error: unknown) {
    const { code } = toPlainError(error)
    const hasNoLine = code === 'auth/network-request-failed'
    setErrorMessage(i18n.t(hasNoLine ? `profile:${code}` : 'errors:something_went_wrong'))
  }

  /** The provider has made the viewer's account before, but its answer was lost: everybody else hears of it now. */
  const isLateSignUp = (user: SignInUser) => user.uid === userId && !hasProviderIdentity

  /** Only an anonymous viewer leaves something behind. A failure leaves it there for now, and the account signed in. */
  async function takeOver(user: SignInUser, errorName: string) {
    if (user.uid === userId) return record(user)
    if (hasProviderIdentity) return
    try {
      await handleLoginSideEffects({ anonymousUserId: userId, accountId: user.uid })
    } catch (error) {
      sendErrorToSentry({ name: errorName, error })
    }
  }

  async function followMarketingChoice({ subscribesNew }: { subscribesNew: boolean }) {
    const status = await marketingChannelSubscribeStatus().catch(() => undefined)
    if (status === 'yes') store.dispatch(setSubscribedToMarketingEmails({ subscribe: true }))
    if (status === 'empty' && subscribesNew) subscribe({ body: { subscribe: true } })
  }

  async function signInWith(provider: SocialProvider) {
    try {
      const { action, user } = await authenticators.signInOrSignupWithLinking(provider)
      trackInfo('sign-in_completed', { provider, action })
      const isNew = action === 'signUpWithLinking' || isLateSignUp(user)
      if (isNew) {
        await record(user)
        void reportNewAccount(user.email, 'SetGlobalPartnerParamsErrorOnUserRegistered')
      } else {
        await takeOver(user, 'LoginSideEffectsErrorInSocialLogin')
      }
      void sendEmailVerification({ resend: false, email: user.email })
      void followMarketingChoice({ subscribesNew: true })
      if (isNew) onSignedUp()
      else onLoggedIn()
    } catch (error) {
      if (error instanceof CancelledSignIn) return
      tellFailedLogin(error)
      sendErrorToSentry({ name: 'SocialLoginError', error, context: { extra: { provider } } })
    }
  }

  async function welcome(user: SignInUser) {
    await record(user)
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
      await welcome(user)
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
      if (isLateSignUp(user)) return await welcome(user)
      await takeOver(user, 'LoginSideEffectsErrorInEmailLogin')
      void sendEmailVerification({ resend: false, email: user.email })
      void followMarketingChoice({ subscribesNew: false })
      onLoggedIn()
    } catch (error) {
      const { code = '' } = toPlainError(error)
      if (wrongPasswordCodes.includes(code)) {
        setErrorMessage(i18n.t('profile:auth/wrong-password'))
      } else {
        tellFailedLogin(error)
        sendErrorToSentry({ name: 'EmailLoginError', error })
      }
    }
  }

  async function enterWithEmail(email: string, password: string) {
    const isFree = await authenticators.email.isEmailAvailable(email)
    trackInfo('sign-in_email_check', { email, isFree })
    await (isFree ? signUp(email, password) : logIn(email, password))
  }

  /** Resolves to the text of a failure. */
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
    handleSocialLogin: (provider: SocialProvider) => runAlone(() => signInWith(provider)),
    handleEmailLogin: (email: string, password: string) => runAlone(() => enterWithEmail(email, password)),
    handleForgetPassword,
  }
}
