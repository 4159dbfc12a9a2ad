import { useMemo, useRef } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { useValueAsRef } from '@/components/useValueAsRef'
import { isLocked, type PlayerSeries, type PlaylistEpisode } from '@/contract/records/playlist'
import type { Reel } from '@/modules/reel'
import type { InitialProgress } from '../startingPoint'
import { describeMovie } from './describeMovie'
import { getMovieDuration, getMovieStart, getSliderBreakPoints, type MovieTimelineEntry } from './timeline'

/** Movie mode plays all episodes in landscape, with one slider for the whole series. */
export interface Movie {
  isMovieMode: boolean
  timeline: MovieTimelineEntry[]
  /** Start positions of the episodes that have no landscape stream, in ms from the start of the movie. */
  sliderBreakPoints: number[]
  /**
   * Returns true if the viewer has opened this episode by seeking, so that its controls stay visible. Further calls
   * return false.
   */
  takeSeekTarget: (episodeId: number) => boolean
  /** `progress` is a fraction of the whole movie, from 0 to 1. */
  seek: (progress: number) => void
}

interface MovieProps extends Pick<Movie, 'timeline' | 'isMovieMode'> {
  series: PlayerSeries
  initialProgress: InitialProgress
  episodes: PlaylistEpisode[]
  reel: Reel
  jumpTo: (page: number) => void
}

export function useMovie({
  series,
  initialProgress,
  episodes,
  timeline,
  isMovieMode,
  reel,
  jumpTo,
}: MovieProps): Movie {
  const seekTargetId = useRef<number>(undefined)

  /** Returns the page of the episode at this position or, if that episode is locked, of the first locked one. */
  function findPage(positionMillis: number) {
    const matchingEp = timeline.find(({ endsAt }) => endsAt >= positionMillis)
    const page = episodes.findIndex(({ id }) => id === matchingEp?.episodeId)
    if (page < 0) {
      const payload = { ...describeMovie(series), initialProgress, positionMillis, matchingEp }
      trackInfo('playlist-movie_mode-seek-no_matching_episode_index_found', payload)
    } else if (!isLocked(episodes[page])) {
      return page
    }
    const firstLocked = episodes.findIndex(isLocked)
    return firstLocked < 0 ? episodes.length - 1 : firstLocked
  }

  const seek = useValueAsRef((progress: number) => {
    const clip = reel.getClip()
    const currentPage = episodes.findIndex(({ id }) => id === clip?.source.id)
    if (!clip || currentPage < 0) return
    const positionMillis = progress * getMovieDuration(timeline)
    const { durationMillis } = clip.get()
    const toEpisodePosition = (page: number) =>
      positionMillis - getMovieStart(timeline, episodes[page]?.number ?? 0)

    const isInCurrent =
      toEpisodePosition(currentPage) >= 0 && toEpisodePosition(currentPage) <= durationMillis
    const page = isInCurrent ? currentPage : findPage(positionMillis)
    if (page === currentPage) {
      // A locked clip that hasn't loaded must still start at 0 when it is unlocked.
      if (clip.get().status !== 'none') clip.send({ type: 'seek', positionMillis: toEpisodePosition(page) })
      return
    }
    seekTargetId.current = episodes[page]?.id
    reel.openAt(page, isLocked(episodes[page]) ? 0 : toEpisodePosition(page), jumpTo)
  })

  return useMemo(
    () => ({
      isMovieMode,
      timeline,
      sliderBreakPoints: getSliderBreakPoints(timeline, episodes),
      takeSeekTarget(episodeId) {
        const isTarget = seekTargetId.current === episodeId
        if (isTarget) seekTargetId.current = undefined
        return isTarget
      },
      seek: (progress) => seek.current(progress),
    }),
    [isMovieMode, timeline, episodes, seek],
  )
}
