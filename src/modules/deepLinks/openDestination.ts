import { router } from 'expo-router'
import { wait } from '@/platform/network/wait'
import type { DeeplinkNavigation } from '@/state/slices/sessionSlice'
import { cancelLookup } from './deepLinkIntoPlaylist'
import { isHome } from './destination'
import { dismissAllScreens } from './prepareStack'

/** Duration of the animation when screens are dismissed. */
const DISMISS_MS = 500

/** Opens a link's screen. Back navigation from there leads to the tab or section that the screen belongs to. */
export function openDestination(
  { screenName, params = {} }: DeeplinkNavigation,
  action: 'navigate' | 'push' | 'replace' = 'navigate',
) {
  cancelLookup()
  // Don't push the home screen on top of the current one.
  if (isHome(screenName) && action !== 'navigate') router.replace({ pathname: '/(tabs)', params })
  else router[action]({ pathname: screenName as '/', params }, { withAnchor: true })
}

/** Dismisses all screens on top of the tabs, and then opens a link's screen. */
export async function openDestinationOnTabs(destination: DeeplinkNavigation) {
  dismissAllScreens()
  await wait(DISMISS_MS)
  openDestination(destination, 'push')
}
