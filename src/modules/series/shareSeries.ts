import Toast from 'react-native-toast-message'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { share } from '@/platform/links/share'
import { appSpecificData } from '@/state/configuration'
import { i18n } from '@/texts/i18n'

/** Hands the series' link to another app. What came of it is tracked with the facts. */
export async function shareSeries(facts: { slug: string }) {
  try {
    const message = `${appSpecificData.deferredDeepLinkBaseUrl}/${facts.slug}_share`
    const { action, activityType } = await share(message)
    if (action === 'copied') Toast.show({ type: 'info', text1: i18n.t('ui:link_copied') })
    trackInfo('share-result', { ...facts, action, activityType })
  } catch (error) {
    sendErrorToSentry({ name: 'ShareError', error, context: {}, level: 'warning' })
  }
}
