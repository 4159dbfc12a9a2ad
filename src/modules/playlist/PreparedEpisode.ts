import { useFocusEffect } from 'expo-router'
import { useCallback } from 'react'
import { prepareClip } from '@/modules/reel'
import { useAppSelector } from '@/state/hooks'
import { useMovieTimeline } from './movie/useMovieMode'
import { toSource } from './Playlist'
import { getStartingPlaylistItem } from './startingPoint'
import { usePlaylistAnswer } from './usePlaylistAnswer'

/** Draws nothing: the episode with which the series would open gets ready. */
export function PreparedEpisode({ seriesId }: { seriesId: number }) {
  const { playlist, episodes } = usePlaylistAnswer(seriesId)
  const progress = useAppSelector((state) => state.seriesProgress[seriesId])
  const { isMovieMode } = useMovieTimeline(
    seriesId,
    playlist?.isHorizontalReady ? playlist.episodesMetadata : undefined,
  )
  const start = getStartingPlaylistItem(episodes, progress)
  const episode = episodes[start.indexInPlaylist]
  const { uri = '', positionMillis = 0 } = episode ? toSource(episode, start, isMovieMode) : {}

  // Over this screen another clip may play.
  useFocusEffect(
    useCallback(() => (uri ? prepareClip({ uri, positionMillis }) : undefined), [uri, positionMillis]),
  )
  return null
}
