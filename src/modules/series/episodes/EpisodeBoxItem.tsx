import { useMemo } from 'react'
import { Box } from '@/components/Box'
import { colors } from '@/components/colors'
import { Icon } from '@/components/Icon'
import { PressableOpacity } from '@/components/PressableOpacity'
import { Text } from '@/components/Text'
import { isLocked, type PlaylistEpisode } from '@/contract/records/playlist'
import { hapticLightImpact } from '@/platform/device/haptics'
import { useAppSelector } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { PlayingBars } from './PlayingBars'

interface EpisodeBoxItemProps {
  seriesId: number
  /** -1 for an empty cell at the end of the last row. */
  episodeNumber: number
  episodes: PlaylistEpisode[]
  navigateToEpisode: (episodeNumber: number) => void
}

export function EpisodeBoxItem({
  seriesId,
  episodeNumber,
  episodes,
  navigateToEpisode,
}: EpisodeBoxItemProps) {
  const { t } = useTranslation()
  const isInView = useAppSelector(
    (state) => state.playlist.currentEpisodeForSieries[seriesId]?.number === episodeNumber,
  )
  // `isLocked` returns true for undefined, because the service leaves out some locked episodes.
  const hasLock = useMemo(
    () => isLocked(episodes.find(({ number }) => number === episodeNumber)),
    [episodes, episodeNumber],
  )
  // The transparent border makes an empty cell as wide as the others.
  if (episodeNumber === -1) return <Box flex={1} borderWidth={1} borderColor="transparent" />

  const title = episodeNumber === 0 ? t('playlist:trailer') : String(episodeNumber)
  const name = episodeNumber === 0 ? title : t('profile:episode_number', { episodeNumber })
  return (
    <PressableOpacity
      hitSlop={0}
      aria-label={hasLock ? `${name}, ${t('playlist:locked')}` : name}
      aria-current={isInView}
      onPress={() => {
        hapticLightImpact()
        navigateToEpisode(episodeNumber)
      }}
      style={{
        flex: 1,
        height: 40,
        alignItems: 'center',
        justifyContent: 'center',
        overflow: 'hidden',
        borderWidth: 1,
        borderRadius: 5,
        borderColor: colors.dark.grey.normal,
        backgroundColor: colors.dark.grey.normal,
      }}
    >
      {isInView ? (
        <PlayingBars />
      ) : (
        <Text size={episodeNumber === 0 ? 'xs' : 'sm'} numberOfLines={1}>
          {title}
        </Text>
      )}
      {hasLock && (
        <Box
          position="absolute"
          top={0}
          right={0}
          paddingHorizontal={4}
          paddingVertical={2}
          borderBottomLeftRadius={5}
          backgroundColor={colors.dark.accent.pink}
        >
          <Icon name="lock-closed" size={10} />
        </Box>
      )}
    </PressableOpacity>
  )
}
