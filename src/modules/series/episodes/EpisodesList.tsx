import { useEffect } from 'react'
import Toast from 'react-native-toast-message'
import { BottomSheet } from '@/components/BottomSheet'
import { Box } from '@/components/Box'
import { Text } from '@/components/Text'
import { getOrientation } from '@/components/window'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import { useAppSelector } from '@/state/hooks'
import { setAttemptedToNavigateToLockedEpisode } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'
import { useTranslation } from '@/texts/useTranslation'
import { CoverImage } from '../CoverImage'
import { EpisodeTabs } from './EpisodeTabs'

interface EpisodesListProps {
  visible: boolean
  seriesId: number
  seriesTitle: string
  coverUrl: string
  /** 0 if the series has a trailer, -1 if it has no episodes. */
  firstEpisodeNumber: number
  /** Number of the last episode. `episodes` can end before it, because the service leaves out some locked ones. */
  numberOfEpisodes: number
  episodes: PlaylistEpisode[]
  afterClose: () => void
  navigateToEpisode: (episodeNumber: number) => void
}

export function EpisodesList({ visible, afterClose, seriesTitle, coverUrl, ...series }: EpisodesListProps) {
  const { t } = useTranslation()
  useSkippedEpisodesReminder()

  return (
    <BottomSheet
      hidden={!visible}
      afterClose={afterClose}
      containerStyle={getOrientation() === 'vertical' && { height: 480 }}
    >
      <Box flexDirection="row" gap={12} paddingRight={40} marginBottom={8}>
        <CoverImage source={coverUrl} width={70} height={100} imageStyle={{ borderRadius: 3 }} />
        <Box flex={1} justifyContent="center" gap={4}>
          <Text role="heading" size="lg" weight="bold" numberOfLines={2}>
            {seriesTitle}
          </Text>
          <Text size="sm">{t('ui:episodes_number', { number: series.numberOfEpisodes })}</Text>
        </Box>
      </Box>
      <EpisodeTabs {...series} />
    </BottomSheet>
  )
}

/** Shows a toast if the viewer has chosen a locked episode before unlocking the previous ones. */
function useSkippedEpisodesReminder() {
  const { t } = useTranslation()
  useEffect(() => () => Toast.hide(), [])
  const isDue = useAppSelector((state) => state.playlist.attemptedToNavigateToLockedEpisode)

  useEffect(() => {
    if (!isDue) return
    Toast.show({ type: 'info', text1: t('ui:previous_episodes'), swipeable: true })
    store.dispatch(setAttemptedToNavigateToLockedEpisode(false))
  }, [isDue, t])
}
