import { router } from 'expo-router'
import { replaceEntryWithHome } from '@/platform/links/browserHistory'

/** These screens contain a stack or hold state of their own, so they are left by their own "back". */
const SCREENS_TO_LEAVE = ['dev-menu', 'sign-in', 'morvela-reader']

export function dismissAllScreens() {
  // Also false while the navigation isn't mounted yet.
  if (router.canDismiss()) router.dismissAll()
}

export function prepareStack(screen = '') {
  if (SCREENS_TO_LEAVE.some((name) => screen.includes(name)) && router.canGoBack()) router.back()
  dismissAllScreens()
}

/** Replaces onboarding with the home screen. Another screen may be opened on top of it right away. */
export function replaceOnboardingWithHome() {
  replaceEntryWithHome()
  router.replace('/(tabs)')
}
