import { type Href, router } from 'expo-router'
import { Linking } from 'react-native'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { getRouteFromSchemeUrl, isInternalDeepLink, toRoute } from '@/modules/deepLinks'
import { runtimeEnvVariables } from '@/state/configuration'

/** As long as the message takes to slide out. */
const CLOSE_TIME = 320

const { appName } = runtimeEnvVariables

const open = (screen: string | object) => router.navigate(screen as Href, { withAnchor: true })

/** Asked before, phones say no of every kind of link that the app hasn't announced, such as addresses for mail. */
const tryToOpen = (url: string) =>
  Linking.openURL(url).then(
    () => true,
    () => false,
  )

/** Leads where a message's button points. What can't be opened leaves the message to the page, which asks to close it. */
export async function followAction(clickedUrl: string, close: () => void) {
  try {
    const { view, ...params } = Object.fromEntries(new URL(clickedUrl).searchParams)
    if (view) {
      open({ pathname: toRoute(view), params })
      close()
    } else if (isInternalDeepLink(clickedUrl, appName)) {
      close()
      setTimeout(() => open(getRouteFromSchemeUrl(clickedUrl, appName)), CLOSE_TIME)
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
