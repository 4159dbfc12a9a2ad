import { Linking } from 'react-native'
import { isWebAddress } from './webAddress'

/**
 * Opens the address in a new tab. Browsers block new tabs that open some seconds after a tap, for example if a request
 * took long. The page then replaces the app, and "Back" returns to it.
 */
export async function openOutsidePage(address: string) {
  // Other addresses, such as "mailto:", open another app. A "javascript:" address must not run in the app's page.
  if (!isWebAddress(address)) return Linking.openURL(address)
  const tab = window.open(address)
  // Don't let the page control the app's tab. The option "noopener" isn't used, because `open` would always return null.
  if (tab) tab.opener = null
  else window.location.assign(address)
}
