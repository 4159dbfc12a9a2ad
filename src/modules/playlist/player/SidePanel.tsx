import { Share } from 'react-native'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { useSafeFlag } from '@/flags/useSafeFlag'
import { appSpecificData } from '@/state/configuration'
import { useTranslation } from '@/texts/useTranslation'
import { VideoButton } from './VideoButton'

interface SidePanelProps {
  seriesSlug: string
  onOpenEpisodesList: () => void
}

async function shareSeries(slug: string) {
  try {
    const message = `${appSpecificData.deferredDeepLinkBaseUrl}/${slug}_share`
    const { action, activityType } = await Share.share({ message })
    trackInfo('share-result', { slug, action, activityType })
  } catch (error) {
    sendErrorToSentry({ name: 'ShareError', error, context: {}, level: 'warning' })
  }
}

export function SidePanel({ seriesSlug, onOpenEpisodesList }: SidePanelProps) {
  const { t } = useTranslation()
  const hasEpisodesList = useSafeFlag('featureEpisodeNavigation')
  return (
    <>
      {hasEpisodesList && (
        <VideoButton name="episodes-list" label={t('ui:episodes')} onPress={onOpenEpisodesList} />
      )}
      <VideoButton
        name="share"
        label={t('ui:share')}
        marginTop={20}
        onPress={() => void shareSeries(seriesSlug)}
      />
    </>
  )
}
