import { PersistQueryClientProvider } from '@tanstack/react-query-persist-client'
import { ThemeProvider, usePathname } from 'expo-router'
import { useEffect, useLayoutEffect } from 'react'
import { StatusBar } from 'react-native'
import { GestureHandlerRootView } from 'react-native-gesture-handler'
import Toast from 'react-native-toast-message'
import { Provider } from 'react-redux'
import { trackInfo } from '@/analytics/trackInfo'
import { persistOptions } from '@/client/queryCachePersistence'
import { queryClient } from '@/client/queryClient'
import { DialogHost } from '@/components/DialogHost'
import { darkTheme } from '@/components/darkTheme'
import { tapTracker } from '@/components/TouchShield'
import { UnleashProvider } from '@/flags/UnleashProvider'
import { OneTrustConsentBanner } from '@/modules/consentBanner'
import { updateOverriddenTimeDeltaMS } from '@/modules/devMenu'
import { applySystemLanguage } from '@/modules/settings'
import { lockPortrait } from '@/platform/device/orientation'
import { holdSplash } from '@/platform/launch/splash'
import { clearBadge } from '@/platform/pushes/badge'
import { stopAttribution } from '@/platform/services/attribution'
import { prepareAudio } from '@/platform/video/audio'
import { store } from '@/state/store'
import { FeatureInitializerAfterAppLoad } from './FeatureInitializerAfterAppLoad'
import { RootStack } from './RootStack'
import { toastConfig } from './toastConfig'
import { UpdatePopup } from './UpdatePopup'

holdSplash()

/**
 * Paths that aren't locked to portrait. These screens set the orientation themselves, or can be opened from a screen
 * that does.
 */
const PORTRAIT_LOCK_EXEMPT_PATHS = [
  '/playlist',
  '/sign-in',
  '/recommendation',
  '/enable-notifications-guide',
  '/web-view',
  '/web-view-with-header',
]

/**
 * Locks screens to portrait, unless their path is exempt. This is a separate component, because `RootLayout` would
 * otherwise render the whole app again for each new path.
 */
function PortraitLock() {
  const pathname = usePathname()
  useEffect(() => {
    if (!PORTRAIT_LOCK_EXEMPT_PATHS.includes(pathname)) void lockPortrait()
  }, [pathname])
  return null
}

export function RootLayout() {
  // Use a layout effect, because it runs before the effects of the child components, which start the services.
  useLayoutEffect(() => {
    trackInfo('app_root-layout_mounted')
    clearBadge()
    updateOverriddenTimeDeltaMS(store.getState().persistedLocalData.overriddenTimeDeltaMS)
    void prepareAudio()
    return () => stopAttribution()
  }, [])

  return (
    <PersistQueryClientProvider
      client={queryClient}
      persistOptions={persistOptions}
      // The query cache must be restored first: if the system's language has changed, this marks the cached responses
      // as outdated.
      onSuccess={applySystemLanguage}
    >
      <Provider store={store}>
        <UnleashProvider>
          <ThemeProvider value={darkTheme}>
            <GestureHandlerRootView
              style={{ flex: 1, backgroundColor: darkTheme.colors.background }}
              {...tapTracker}
            >
              <StatusBar barStyle="light-content" translucent />
              <PortraitLock />
              <UpdatePopup>
                <RootStack />
                <FeatureInitializerAfterAppLoad />
                <OneTrustConsentBanner />
                {/* `toastConfig` replaces the component of this type. The package's own components can get the keyboard
                    focus even while no toast is shown. */}
                <Toast type="info" config={toastConfig} topOffset={0} />
              </UpdatePopup>
              <DialogHost />
            </GestureHandlerRootView>
          </ThemeProvider>
        </UnleashProvider>
      </Provider>
    </PersistQueryClientProvider>
  )
}
