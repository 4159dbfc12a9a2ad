import { router } from 'expo-router'

/** Screens that keep a stack or a state of their own, which is left first. */
const SCREENS_TO_LEAVE = ['dev-menu', 'sign-in', 'morvela-reader']

/** Before the navigation stands there is nothing to dismiss. */
export function dismissAllScreens() {
  if (router.canDismiss()) router.dismissAll()
}

export function prepareStack(screen = '') {
  if (SCREENS_TO_LEAVE.some((name) => screen.includes(name)) && router.canGoBack()) router.back()
  dismissAllScreens()
}
