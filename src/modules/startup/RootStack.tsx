import { Stack } from 'expo-router'
import type { ReactElement } from 'react'
import { ModalScreenMark } from '@/components/modals'
import { shieldedScreen } from '@/components/TouchShield'
import { ScreenWhenLoaded, StartUp } from './StartUp'

const transparentModal = { presentation: 'transparentModal', animation: 'none' } as const

const screenLayout = (screen: { children: ReactElement; options: { presentation?: string } }) => (
  <>
    <ScreenWhenLoaded>{shieldedScreen(screen)}</ScreenWhenLoaded>
    {/modal$/i.test(screen.options.presentation ?? '') && <ModalScreenMark />}
  </>
)

/** The app's root navigator. It contains the tabs, and all screens that open on top of them or instead of them. */
export const RootStack = () => (
  <StartUp>
    <Stack screenOptions={{ headerShown: false }} screenLayout={screenLayout}>
      <Stack.Screen name="(tabs)" options={{ animation: 'none' }} />
      <Stack.Screen name="onboarding" options={{ animation: 'none' }} />
      <Stack.Screen name="shelves" options={{ title: 'Shelves' }} />
      {/* Since iOS 26, a drag anywhere on the screen counts as a back gesture, even a drag of the player's slider. */}
      <Stack.Screen name="playlist" options={{ fullScreenGestureEnabled: false }} />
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
