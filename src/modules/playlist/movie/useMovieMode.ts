import { useMemo } from 'react'
import type { EpisodeMetadata } from '@/contract/records/playlist'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { usePlayerMode } from '@/modules/series'
import type { PlaylistFacts } from '../playlistFacts'
import { getMovieDuration, layOutTimeline } from './timeline'
import { useTurn } from './useTurn'

/** Whether the series is shown as one movie, and the picture turned accordingly. */
export function useMovieMode(facts: PlaylistFacts, episodesMetadata?: EpisodeMetadata[]) {
  const { payload } = useSafeABTest('testHorizontal')
  const isMovieModeSupported = payload?.isHorizontalSupportAvailableInApp ?? false
  const timeline = useMemo(
    () => layOutTimeline((isMovieModeSupported && episodesMetadata) || []),
    [isMovieModeSupported, episodesMetadata],
  )
  const isMovieModeAvailable = getMovieDuration(timeline) > 0
  const { playerMode, togglePlayerMode } = usePlayerMode(facts.seriesId)
  const isMovieMode = isMovieModeAvailable && playerMode === 'movie-mode'
  const isTurning = useTurn({
    facts,
    isMovieMode,
    isMovieModeAvailable,
    isMovieModeSupported,
    togglePlayerMode,
  })
  return { timeline, isMovieModeAvailable, isMovieMode, isTurning }
}
