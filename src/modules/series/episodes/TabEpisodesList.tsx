import { useMemo } from 'react'
import { ScrollView } from 'react-native-gesture-handler'
import { Box } from '@/components/Box'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import { EpisodeBoxItem } from './EpisodeBoxItem'
import { getRowsOfTab } from './tabs'

interface TabEpisodesListProps {
  tabIndex: number
  firstEpisodeNumber: number
  seriesId: number
  numberOfEpisodes: number
  episodes: PlaylistEpisode[]
  navigateToEpisode: (episodeNumber: number) => void
}

export function TabEpisodesList({
  tabIndex,
  firstEpisodeNumber,
  numberOfEpisodes,
  ...shared
}: TabEpisodesListProps) {
  const rows = useMemo(
    () => getRowsOfTab(tabIndex, firstEpisodeNumber, numberOfEpisodes),
    [tabIndex, firstEpisodeNumber, numberOfEpisodes],
  )
  return (
    <ScrollView bounces={false} showsVerticalScrollIndicator={false} contentContainerStyle={{ gap: 8 }}>
      {rows.map((row) => (
        <Box key={row[0]} flexDirection="row" gap={8}>
          {row.map((episodeNumber, index) => (
            <EpisodeBoxItem
              key={episodeNumber === -1 ? `filler-${index}` : episodeNumber}
              episodeNumber={episodeNumber}
              {...shared}
            />
          ))}
        </Box>
      ))}
    </ScrollView>
  )
}
