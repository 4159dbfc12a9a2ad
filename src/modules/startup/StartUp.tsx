import { createContext, type PropsWithChildren, use, useEffect, useRef, useState } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { untilAdjustIsAllowed } from '@/consent/untilConsentIsKnown'
import { requestATT } from '@/modules/attribution'
import { requestOrRefreshNotificationsPermission } from '@/modules/notifications'
import { hideSplash } from '@/platform/launch/splash'
import { useAppSelector } from '@/state/hooks'
import { isIos } from '@/state/platformFacts'
import {
  oneTrustIsInitializedSelector,
  oneTrustShowConsentBannerSelector,
} from '@/state/slices/oneTrustSlice'
import { SlowStart } from './SlowStart'
import { useAppInitialization } from './useAppInitialization'
import { useBrowserHistory } from './useBrowserHistory'

const SPLASH_DELAY_MS = 10
/** If the app takes longer to load, `SlowStart` replaces the splash screen. */
const SLOW_START_MS = 8000

type Phase = 'loading' | 'slow' | 'loaded'
const StartUpPhase = createContext<Phase>('loading')

/**
 * Delays a screen until the app has loaded. After a reload in a browser, the router would otherwise render the current
 * screen immediately, and its requests would be sent without a viewer.
 */
export function ScreenWhenLoaded({ children }: PropsWithChildren) {
  const phase = use(StartUpPhase)
  if (phase === 'loaded') return children
  return phase === 'slow' && <SlowStart />
}

/** Asks for the permissions one after another, because the system only shows one dialog at a time. */
async function askForPermissions({ isOnboardingDue }: { isOnboardingDue: boolean }) {
  // During onboarding, a separate screen asks for the notification permission.
  if (!isOnboardingDue) await requestOrRefreshNotificationsPermission({ screen: 'root-stack' })
  if (!isIos) return
  await untilAdjustIsAllowed()
  void requestATT()
}

/**
 * Loads the app behind the splash screen. This is a separate component around the root navigator, so that changes of
 * its state don't render the navigator again.
 */
export function StartUp({ children }: PropsWithChildren) {
  const { isAppLoaded, isAppLoadError, shouldShowOnboarding } = useAppInitialization()
  useBrowserHistory(isAppLoaded)
  const isConsentReady = useAppSelector(oneTrustIsInitializedSelector)
  const isConsentDue = useAppSelector(oneTrustShowConsentBannerSelector)
  const isSplashHidden = useRef(false)
  const [isSlow, setIsSlow] = useState(false)

  useEffect(() => {
    if (isSplashHidden.current || !isAppLoaded || !isConsentReady || isConsentDue) return
    isSplashHidden.current = true
    trackInfo('app_load-success')
    setTimeout(async () => {
      await hideSplash()
      await askForPermissions({ isOnboardingDue: shouldShowOnboarding === true })
    }, SPLASH_DELAY_MS)
  }, [isAppLoaded, isConsentReady, isConsentDue, shouldShowOnboarding])

  useEffect(() => {
    if (isAppLoaded) return
    const timer = setTimeout(() => {
      setIsSlow(true)
      void hideSplash()
    }, SLOW_START_MS)
    return () => clearTimeout(timer)
  }, [isAppLoaded])

  if (isAppLoadError) throw new Error('App failed to load')

  const unloaded = isSlow ? 'slow' : 'loading'
  return <StartUpPhase value={isAppLoaded ? 'loaded' : unloaded}>{children}</StartUpPhase>
}
