import Toast from 'react-native-toast-message'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { share } from '@/platform/links/share'
import { appSpecificData } from '@/state/configuration'
import { i18n } from '@/texts/i18n'

export async function shareSeries(series: { slug: string }) {
  try {
    const message = `${appSpecificData.deferredDeepLinkBaseUrl}/${series.slug}_share`
    const { action, activityType } = await share(message)
    if (action === 'copied') Toast.show({ type: 'info', text1: i18n.t('ui:link_copied') })
    trackInfo('share-result', { ...series, action, activityType })
  } catch (error) {
    sendErrorToSentry({ name: 'ShareError', error, context: {}, level: 'warning' })
  }
}
