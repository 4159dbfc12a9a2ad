import { type Href, router } from 'expo-router'
import {
  dismissAllScreens,
  extractPathAndParams,
  getRouteFromSchemeUrl,
  setNotificationNavigatedToUrl,
} from '@/modules/deepLinks'
import type { NotificationResponse } from '@/platform/pushes/notifications.types'
import { runtimeEnvVariables } from '@/state/configuration'
import { setDeeplinkNavigation } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { track } from './receivedNotification'

/** As long as modals take to go. */
const PUSH_DELAY = 500

const { appName } = runtimeEnvVariables

function follow(destination: string) {
  const { shouldShowOnboarding, currentScreen } = store.getState().session
  if (!destination.startsWith(appName) || shouldShowOnboarding) return
  // Some senders escape the sign, and nobody reads it back.
  const url = destination.replaceAll('\\u0026', '&')
  const { params } = extractPathAndParams(url, appName)
  const { slug, seriesId, episodeNumber } = params
  const isSeries = url.includes('playlist') && Boolean(slug || seriesId)
  const targetScreen = isSeries ? '/playlist' : getRouteFromSchemeUrl(url, appName)
  if (targetScreen === currentScreen) {
    const facts = { destinationRoute: destination, decodedUrl: url, targetScreen, currentScreen }
    return track('push_notification-ignored_same_screen', facts)
  }

  setNotificationNavigatedToUrl(url)
  if (isSeries) {
    track('push_notification--deeplinked-into-series', { ...params, destinationRoute: destination, url })
    const hop = { slug, seriesId, episodeNumber, source: 'notification' }
    store.dispatch(setDeeplinkNavigation({ screenName: targetScreen, params: hop }))
  } else {
    dismissAllScreens()
    setTimeout(() => router.push(targetScreen as Href, { withAnchor: true }), PUSH_DELAY)
  }
}

/** The tap that opened the app is told twice, and again to whoever mounts later. */
let lastTapped: string | undefined

export function handleTap(response: NotificationResponse) {
  const { request, date } = response.notification
  const { identifier, content, trigger } = request
  // Some senders give several the same identifier.
  const tapped = `${identifier} ${date}`
  if (tapped === lastTapped) return
  lastTapped = tapped
  const { route: dataRoute, uri: dataUri } = content.data ?? {}
  const dataUrl = trigger?.type === 'push' && trigger.payload?.url
  const links = { dataRoute, dataUri, dataUrl }
  track('push_notification-clicked', { response, handler: 'response', trigger, content, ...links })
  const destination = dataRoute || dataUri || dataUrl
  if (typeof destination === 'string') follow(destination)
}
