import { router } from 'expo-router'
import { replaceEntryWithHome } from '@/platform/links/browserHistory'

/**
 * These screens contain a navigation stack or state of their own, so `router.back()` closes them before all other
 * screens are dismissed.
 */
const SCREENS_TO_LEAVE = ['dev-menu', 'sign-in', 'morvela-reader']

export function dismissAllScreens() {
  // `canDismiss` returns false if there is no screen to dismiss, or if the navigation isn't mounted yet.
  if (router.canDismiss()) router.dismissAll()
}

export function prepareStack(screen = '') {
  if (SCREENS_TO_LEAVE.some((name) => screen.includes(name)) && router.canGoBack()) router.back()
  dismissAllScreens()
}

/** Replaces onboarding with the home screen. Call this before you open another screen on top of it. */
export function replaceOnboardingWithHome() {
  replaceEntryWithHome()
  router.replace('/(tabs)')
}
