import { useFocusEffect } from 'expo-router'
import { useCallback } from 'react'
import { prepareClip } from '@/modules/reel'
import { useAppSelector } from '@/state/hooks'
import { useMovieTimeline } from './movie/useMovieMode'
import { getStartingPlaylistItem } from './startingPoint'
import { toClipSource } from './toClipSource'
import { useSeriesPlaylist } from './useSeriesPlaylist'

interface EpisodePreloaderProps {
  seriesId: number
  linkedEpisodeNumber?: string
}

/** Loads the episode that the series will probably open with. Renders nothing. */
export function EpisodePreloader({ seriesId, linkedEpisodeNumber }: EpisodePreloaderProps) {
  const { playlist, episodes } = useSeriesPlaylist(seriesId)
  const progress = useAppSelector((state) => state.seriesProgress[seriesId])
  const { isMovieMode } = useMovieTimeline(
    seriesId,
    playlist?.isHorizontalReady ? playlist.episodesMetadata : undefined,
  )
  const start = getStartingPlaylistItem(episodes, progress, linkedEpisodeNumber)
  const episode = episodes[start.indexInPlaylist]
  const { uri = '', positionMillis = 0 } = episode ? toClipSource(episode, start, isMovieMode) : {}

  // Release the clip when another screen opens on top, because that screen may play a different clip.
  useFocusEffect(
    useCallback(() => (uri ? prepareClip({ uri, positionMillis }) : undefined), [uri, positionMillis]),
  )
  return null
}
