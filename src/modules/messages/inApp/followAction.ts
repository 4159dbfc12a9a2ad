import { Linking } from 'react-native'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import {
  getDestination,
  getRouteFromSchemeUrl,
  isInternalDeepLink,
  openDestination,
} from '@/modules/deepLinks'
import { runtimeEnvVariables } from '@/state/configuration'

const { appName } = runtimeEnvVariables

/** Duration of the animation when a message is closed. */
const CLOSE_MS = 320

/**
 * Opens a URL outside the app. Doesn't call `canOpenURL` first, because on phones it returns false for schemes that the
 * app hasn't declared, such as "mailto".
 */
const tryToOpen = (url: string) =>
  Linking.openURL(url).then(
    () => true,
    () => false,
  )

/**
 * Opens the link of a button in a message, and closes the message. The parameter `view` of any web address names a screen
 * of the app. If the link can't be opened, the script in the message's page closes the message.
 */
export async function followAction(clickedUrl: string, close: () => void) {
  try {
    const { view, ...params } = Object.fromEntries(new URL(clickedUrl).searchParams)
    if (view) {
      openDestination({ ...getDestination({ path: view }), params })
      close()
    } else if (isInternalDeepLink(clickedUrl, appName)) {
      close()
      const path = getRouteFromSchemeUrl(clickedUrl, appName)
      setTimeout(() => openDestination(getDestination({ path })), CLOSE_MS)
    } else if (await tryToOpen(clickedUrl)) {
      close()
    } else {
      const error = new Error('Unsupported link has been clicked')
      sendErrorToSentry({ name: 'UnsupportedLinkError', error, context: { extra: { clickedUrl } } })
    }
  } catch (error) {
    const extra = { message: 'Failed to track in-app click', clickedUrl }
    sendErrorToSentry({ name: 'ActionClickError', error, context: { extra } })
  }
}
