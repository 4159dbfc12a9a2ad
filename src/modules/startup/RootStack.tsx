import { Stack } from 'expo-router'
import { useEffect, useRef, useState } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { shieldedScreen } from '@/components/TouchShield'
import { requestOrRefreshNotificationsPermission } from '@/modules/notifications'
import { hideSplash } from '@/platform/splash'
import { useAppSelector } from '@/state/hooks'
import {
  oneTrustIsInitializedSelector,
  oneTrustShowConsentBannerSelector,
} from '@/state/slices/oneTrustSlice'
import { SlowStart } from './SlowStart'
import { useAppInitialization } from './useAppInitialization'

const SPLASH_DELAY_MS = 10
/** From then on the launch picture alone looks like an app that hangs. */
const PATIENCE_MS = 8000

const transparentModal = { presentation: 'transparentModal', animation: 'none' } as const

export function RootStack() {
  const { isAppLoaded, isAppLoadError, shouldShowOnboarding } = useAppInitialization()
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
      if (!shouldShowOnboarding) void requestOrRefreshNotificationsPermission({ screen: 'root-stack' })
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

  return (
    <Stack
      screenOptions={{ headerShown: false }}
      // A reloaded page starts at its own screen, which would ask the service before there is a viewer.
      screenLayout={(screen) => <>{isAppLoaded ? shieldedScreen(screen) : isSlow && <SlowStart />}</>}
    >
      <Stack.Screen name="(tabs)" options={{ animation: 'none' }} />
      <Stack.Screen name="onboarding" options={{ animation: 'none' }} />
      <Stack.Screen name="shelves" options={{ title: 'Shelves' }} />
      <Stack.Screen name="playlist" options={{ freezeOnBlur: true }} />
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
  )
}
