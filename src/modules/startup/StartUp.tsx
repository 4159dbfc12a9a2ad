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
/** An app that takes longer to load shows `SlowStart` instead of the splash screen. */
const SLOW_START_MS = 8000

type Phase = 'loading' | 'slow' | 'loaded'
const StartUpPhase = createContext<Phase>('loading')

/** After a reload in a browser, the page's own screen would otherwise send requests before there is a viewer. */
export function ScreenWhenLoaded({ children }: PropsWithChildren) {
  const phase = use(StartUpPhase)
  if (phase === 'loaded') return children
  return phase === 'slow' && <SlowStart />
}

/** Asks for one permission after the other, because the system shows only one dialog at a time. */
async function askForPermissions({ isOnboardingDue }: { isOnboardingDue: boolean }) {
  // Onboarding asks for notifications itself.
  if (!isOnboardingDue) await requestOrRefreshNotificationsPermission({ screen: 'root-stack' })
  if (!isIos) return
  await untilAdjustIsAllowed()
  void requestATT()
}

/** Loads the app behind the splash screen. Wraps the stack, so that the steps of the start don't render it again. */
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
