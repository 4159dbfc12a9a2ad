import { useCallback, useEffect, useState } from 'react'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { useAuthStateChangedHandler } from '@/modules/account'
import { useOnboardingInit } from '@/modules/onboarding'
import { expectFirstScreen } from '@/platform/launch/firstScreen'
import { loadIconFonts, useTextFonts } from '@/platform/ui/fonts'
import { useAppSelector } from '@/state/hooks'
import { finalizeAppStartup } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { initializeGenericServices, initializeUserDependentServices } from './initializeServices'
import { useLanguageUpdater } from './useLanguageUpdater'

/**
 * Loads what the first screen needs: the viewer, the fonts, and the decision whether to show onboarding. For a
 * returning viewer, the first screen doesn't wait for the sign-in provider. Only requests to the service do.
 */
export function useAppInitialization() {
  const { userId } = useAuthStateChangedHandler()
  const [isReturning] = useState(userId !== '')
  const { language } = useLanguageUpdater({ userId })
  // For a returning viewer, `userId` is known before the sign-in provider has confirmed it.
  const isSignedIn = useAppSelector(({ user }) => user.status === 'signedIn')
  const { onboardingIsLoading, shouldShowOnboarding } = useOnboardingInit()
  const [areFontsLoaded, fontError] = useTextFonts()

  const [areGenericServicesReady, setGenericServicesReady] = useState(false)
  const [areUserServicesReady, setUserServicesReady] = useState(false)
  const [isAppLoadError, setIsAppLoadError] = useState(false)

  const fail = useCallback((error: unknown, message: string) => {
    sendErrorToSentry({ name: 'AppInitError', error, context: { extra: { message } } })
    setIsAppLoadError(true)
  }, [])

  useEffect(() => {
    void loadIconFonts()
    initializeGenericServices().then(
      () => setGenericServicesReady(true),
      (error) => fail(error, 'Generic services failed to init'),
    )
  }, [fail])

  useEffect(() => {
    if (!userId || !isSignedIn) return
    initializeUserDependentServices({ userId, language }).then(
      () => setUserServicesReady(true),
      (error) => fail(error, 'User services failed to init'),
    )
  }, [userId, isSignedIn, language, fail])

  useEffect(() => {
    if (fontError) fail(fontError, 'Fonts failed to load')
  }, [fontError, fail])

  const isAppLoaded =
    !isAppLoadError &&
    areGenericServicesReady &&
    areFontsLoaded &&
    (areUserServicesReady || isReturning) &&
    !onboardingIsLoading

  useEffect(() => {
    // A sign-out resets the store, so this effect marks the app as ready again for the next viewer.
    if (!isAppLoaded || !userId) return
    expectFirstScreen()
    store.dispatch(
      finalizeAppStartup({ isAppReady: true, shouldShowOnboarding: shouldShowOnboarding === true }),
    )
  }, [isAppLoaded, userId, shouldShowOnboarding])

  return { isAppLoaded, isAppLoadError, shouldShowOnboarding }
}
