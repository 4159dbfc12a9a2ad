import { useMemo, useRef } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { useValueAsRef } from '@/components/useValueAsRef'
import { isLocked, type PlayerSeries, type PlaylistEpisode } from '@/contract/records/playlist'
import type { Reel } from '@/modules/reel'
import type { InitialProgress } from '../startingPoint'
import { describeMovie } from './describeMovie'
import { getMovieDuration, getMovieStart, getSliderBreakPoints, type MovieTimelineEntry } from './timeline'

/** For the pages of a series that can also be seen as one movie. */
export interface Movie {
  /** It is seen so. */
  isMovieMode: boolean
  timeline: MovieTimelineEntry[]
  /** In ms from the movie's start. */
  sliderBreakPoints: number[]
  /** True once when the slider has led to the episode: its controls stay for whoever goes on seeking. */
  takeSought: (episodeId: number) => boolean
  /** To a part of the movie's length, from 0 to 1. */
  seek: (part: number) => void
}

interface MovieProps extends Pick<Movie, 'timeline' | 'isMovieMode'> {
  facts: PlayerSeries
  initialProgress: InitialProgress
  episodes: PlaylistEpisode[]
  reel: Reel
  jumpTo: (page: number) => void
}

export function useMovie({
  facts,
  initialProgress,
  episodes,
  timeline,
  isMovieMode,
  reel,
  jumpTo,
}: MovieProps): Movie {
  const soughtEpisodeId = useRef<number>(undefined)

  /** What lies behind a locked episode leads to that one. */
  function findPage(positionMillis: number) {
    const matchingEp = timeline.find(({ endsAt }) => endsAt >= positionMillis)
    const page = episodes.findIndex(({ id }) => id === matchingEp?.episodeId)
    if (!isLocked(episodes[page])) return page
    if (page < 0) {
      const payload = { ...describeMovie(facts), initialProgress, positionMillis, matchingEp }
      trackInfo('playlist-movie_mode-seek-no_matching_episode_index_found', payload)
    }
    const firstLocked = episodes.findIndex(isLocked)
    return firstLocked < 0 ? episodes.length - 1 : firstLocked
  }

  const seek = useValueAsRef((part: number) => {
    const clip = reel.getClip()
    const here = episodes.findIndex(({ id }) => id === clip?.source.id)
    if (!clip || here < 0) return
    const positionMillis = part * getMovieDuration(timeline)
    const { durationMillis } = clip.get()
    const inEpisode = (page: number) => positionMillis - getMovieStart(timeline, episodes[page]?.number ?? 0)

    const isHere = inEpisode(here) >= 0 && inEpisode(here) <= durationMillis
    const page = isHere ? here : findPage(positionMillis)
    if (page === here) {
      clip.seek(Math.min(inEpisode(here) / durationMillis, 1))
      return
    }
    soughtEpisodeId.current = episodes[page]?.id
    reel.startAt(page, isLocked(episodes[page]) ? 0 : inEpisode(page))
    jumpTo(page)
  })

  return useMemo(
    () => ({
      isMovieMode,
      timeline,
      sliderBreakPoints: getSliderBreakPoints(timeline, episodes),
      takeSought(episodeId) {
        const isSought = soughtEpisodeId.current === episodeId
        if (isSought) soughtEpisodeId.current = undefined
        return isSought
      },
      seek: (part) => seek.current(part),
    }),
    [isMovieMode, timeline, episodes, seek],
  )
}
