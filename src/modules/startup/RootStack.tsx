import { Stack } from 'expo-router'
import {
  createContext,
  type PropsWithChildren,
  type ReactElement,
  use,
  useEffect,
  useRef,
  useState,
} from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { ModalScreenMark } from '@/components/modals'
import { shieldedScreen } from '@/components/TouchShield'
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
/** From then on the launch picture alone looks like an app that hangs. */
const PATIENCE_MS = 8000

const transparentModal = { presentation: 'transparentModal', animation: 'none' } as const

type Phase = 'starting' | 'slow' | 'loaded'
const StartPhase = createContext<Phase>('starting')

/** Until the app has loaded, a reloaded page's own screen would ask the service before there is a viewer. */
function ScreenWhenLoaded({ children }: PropsWithChildren) {
  const phase = use(StartPhase)
  if (phase === 'loaded') return children
  return phase === 'slow' && <SlowStart />
}

/** Stands around the stack, which the steps of the start therefore don't draw anew. */
function StartUp({ children }: PropsWithChildren) {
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
      // The system shows one question at a time.
      if (!shouldShowOnboarding) await requestOrRefreshNotificationsPermission({ screen: 'root-stack' })
      if (!isIos) return
      await untilAdjustIsAllowed()
      void requestATT()
    }, SPLASH_DELAY_MS)
  }, [isAppLoaded, isConsentReady, isConsentDue, shouldShowOnboarding])

  useEffect(() => {
    if (isAppLoaded) return
    const timer = setTimeout(() => {
      setIsSlow(true)
      void hideSplash()
    }, PATIENCE_MS)
    return () => clearTimeout(timer)
  }, [isAppLoaded])

  if (isAppLoadError) throw new Error('App failed to load')

  const unloaded = isSlow ? 'slow' : 'starting'
  return <StartPhase value={isAppLoaded ? 'loaded' : unloaded}>{children}</StartPhase>
}

const screenLayout = (screen: { children: ReactElement; options: { presentation?: string } }) => (
  <>
    <ScreenWhenLoaded>{shieldedScreen(screen)}</ScreenWhenLoaded>
    {/modal$/i.test(screen.options.presentation ?? '') && <ModalScreenMark />}
  </>
)

export const RootStack = () => (
  <StartUp>
    <Stack screenOptions={{ headerShown: false }} screenLayout={screenLayout}>
      <Stack.Screen name="(tabs)" options={{ animation: 'none' }} />
      <Stack.Screen name="onboarding" options={{ animation: 'none' }} />
      <Stack.Screen name="shelves" options={{ title: 'Shelves' }} />
      {/* From iOS 26 on, whoever drags the slider would leave the player. */}
      <Stack.Screen name="playlist" options={{ freezeOnBlur: true, fullScreenGestureEnabled: false }} />
      <Stack.Screen name="dev-menu" />
      <Stack.Screen name="web-view" options={{ presentation: 'modal' }} />
      <Stack.Screen name="web-view-with-header" options={{ presentation: 'modal' }} />
      <Stack.Screen name="summary" options={transparentModal} />
      <Stack.Screen name="rate-us" options={transparentModal} />
      <Stack.Screen name="enable-notifications-guide" options={transparentModal} />
      <Stack.Screen name="verify-email" options={transparentModal} />
      <Stack.Screen name="account-verified" options={transparentModal} />
      <Stack.Screen name="sign-in" options={{ presentation: 'containedModal', title: 'SignIn' }} />
      <Stack.Screen
        name="morvela-reader"
        options={{ presentation: 'containedModal', title: 'Morvela Reader' }}
      />
    </Stack>
  </StartUp>
)
