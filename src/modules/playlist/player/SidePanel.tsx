import { useSafeFlag } from '@/flags/useSafeFlag'
import { shareSeries } from '@/modules/series'
import { useTranslation } from '@/texts/useTranslation'
import { VideoButton } from './VideoButton'

interface SidePanelProps {
  seriesSlug: string
  onOpenEpisodesList: () => void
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
        onPress={() => void shareSeries({ slug: seriesSlug })}
      />
    </>
  )
}
