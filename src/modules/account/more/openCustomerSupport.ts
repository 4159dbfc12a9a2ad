import { Linking } from 'react-native'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { alert } from '@/platform/ui/dialogs'
import { appConfigVariables, appSpecificData } from '@/state/configuration'
import { i18n } from '@/texts/i18n'

/** Opens the help center in the browser, with the viewer's id and device in its URL. */
export async function openCustomerSupport(userId: string) {
  const { deviceId, osName, appVersion } = cachedDeviceInfo
  const query = `user_id=${userId}&device_id=${deviceId}&platform=${osName.toLowerCase()}&app_version=${appVersion}`
  try {
    await Linking.openURL(`${appSpecificData.supportBaseUrl}?${query}`)
  } catch (error) {
    const extra = { message: 'Failed to send user to zendesk' }
    sendErrorToSentry({ name: 'ZendeskLinkError', error, context: { extra } })
    const url = appConfigVariables.pages.helpCentre
    alert(i18n.t('errors:not_able_to_open_link'), i18n.t('profile:submit_a_ticket_at', { url }))
  }
}
