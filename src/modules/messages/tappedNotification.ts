import {
  extractPathAndParams,
  getDestination,
  getRouteFromSchemeUrl,
  openDestinationOnTabs,
  setNotificationNavigatedToUrl,
} from '@/modules/deepLinks'
import type { NotificationResponse } from '@/platform/pushes/notifications.types'
import { runtimeEnvVariables } from '@/state/configuration'
import { setDeeplinkNavigation } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { track } from './receivedNotification'

const { appName } = runtimeEnvVariables

function follow(link: string) {
  const { shouldShowOnboarding, currentScreen } = store.getState().session
  if (!link.startsWith(appName) || shouldShowOnboarding) return
  // Some senders escape "&" in links, and the system doesn't decode it.
  const url = link.replaceAll('\\u0026', '&')
  const { params } = extractPathAndParams(url, appName)
  const isSeries = url.includes('playlist') && Boolean(params.slug || params.seriesId)
  const targetScreen = isSeries ? '/playlist' : getRouteFromSchemeUrl(url, appName)
  if (targetScreen === currentScreen) {
    const details = { destinationRoute: link, decodedUrl: url, targetScreen, currentScreen }
    return track('push_notification-ignored_same_screen', details)
  }

  setNotificationNavigatedToUrl(url)
  if (isSeries) {
    track('push_notification--deeplinked-into-series', { ...params, destinationRoute: link, url })
    store.dispatch(setDeeplinkNavigation(getDestination(params, 'notification')))
  } else {
    void openDestinationOnTabs(getDestination({ path: targetScreen }))
  }
}

let lastTapped: string | undefined

/**
 * Opens the link of a tapped notification. Ignores repeated calls for the same tap: a tap that launched the app is
 * reported several times.
 */
export function handleTap(response: NotificationResponse) {
  const { request, date } = response.notification
  const { identifier, content, trigger } = request
  // Compare the date as well, because some senders use the same identifier for several notifications.
  const tapped = `${identifier} ${date}`
  if (tapped === lastTapped) return
  lastTapped = tapped
  const { route: dataRoute, uri: dataUri } = content.data ?? {}
  const dataUrl = trigger?.type === 'push' && trigger.payload?.url
  const links = { dataRoute, dataUri, dataUrl }
  track('push_notification-clicked', { response, handler: 'response', trigger, content, ...links })
  const link = dataRoute || dataUri || dataUrl
  if (typeof link === 'string') follow(link)
}
