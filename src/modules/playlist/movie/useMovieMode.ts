import { useMemo } from 'react'
import type { EpisodeMetadata, PlayerSeries } from '@/contract/records/playlist'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { usePlayerMode } from '@/modules/series'
import { getMovieDuration, layOutTimeline } from './timeline'
import { useScreenRotation } from './useScreenRotation'

export function useMovieTimeline(seriesId: number, episodesMetadata?: EpisodeMetadata[]) {
  const { payload } = useSafeABTest('testHorizontal')
  const isMovieModeSupported = payload?.isHorizontalSupportAvailableInApp ?? false
  const timeline = useMemo(
    () => layOutTimeline((isMovieModeSupported && episodesMetadata) || []),
    [isMovieModeSupported, episodesMetadata],
  )
  const isMovieModeAvailable = getMovieDuration(timeline) > 0
  const { playerMode, togglePlayerMode } = usePlayerMode(seriesId)
  const isMovieMode = isMovieModeAvailable && playerMode === 'movie-mode'
  return { timeline, isMovieModeSupported, isMovieModeAvailable, isMovieMode, togglePlayerMode }
}

/** Returns the state of movie mode, and rotates the screen to match it. */
export function useMovieMode(series: PlayerSeries, episodesMetadata?: EpisodeMetadata[]) {
  const { timeline, ...mode } = useMovieTimeline(series.seriesId, episodesMetadata)
  const isRotating = useScreenRotation({ series, ...mode })
  return { ...mode, timeline, isRotating }
}
