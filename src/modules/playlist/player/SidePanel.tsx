import { trackInfo } from '@/analytics/trackInfo'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { useSafeFlag } from '@/flags/useSafeFlag'
import { shareSeries } from '@/modules/series'
import { useTranslation } from '@/texts/useTranslation'
import { VideoButton } from './VideoButton'

/** The screencast instructions only apply to Samsung phones, whose model names start with "SM". */
const hasScreencast = cachedDeviceInfo.deviceModel.startsWith('SM')

interface SidePanelProps {
  seriesSlug: string
  onScreencastPress: () => void
  onOpenEpisodesList: () => void
}

export function SidePanel({ seriesSlug, onScreencastPress, onOpenEpisodesList }: SidePanelProps) {
  const { t } = useTranslation()
  const hasEpisodesList = useSafeFlag('featureEpisodeNavigation')
  return (
    <>
      {hasEpisodesList && (
        <VideoButton name="episodes-list" label={t('ui:episodes')} onPress={onOpenEpisodesList} />
      )}
      {hasScreencast && (
        <VideoButton
          name="screencast"
          label={t('ui:screencast')}
          marginTop={20}
          onPress={() => {
            trackInfo('player-screencast_button-pressed')
            onScreencastPress()
          }}
        />
      )}
      <VideoButton
        name="share"
        label={t('ui:share')}
        marginTop={20}
        onPress={() => void shareSeries({ slug: seriesSlug })}
      />
    </>
  )
}
