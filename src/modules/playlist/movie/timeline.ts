import type { EpisodeMetadata, PlaylistEpisode } from '@/contract/records/playlist'
import type { Playback } from '@/modules/reel'

export interface MovieTimelineEntry {
  episodeId: number
  episodeNumber: number
  /** In ms from the movie's start. */
  endsAt: number
}

/** All episodes of a series end to end, also those that the viewer can't reach yet. */
export function layOutTimeline(metadata: EpisodeMetadata[]): MovieTimelineEntry[] {
  let endsAt = 0
  return [...metadata]
    .sort((a, b) => a.episodeNumber - b.episodeNumber)
    .map(({ episodeId, episodeNumber, durationInMs }) => {
      endsAt += durationInMs ?? 0
      return { episodeId, episodeNumber, endsAt }
    })
}

/** 0 when the service knows no durations. */
export const getMovieDuration = (timeline: MovieTimelineEntry[]) => timeline.at(-1)?.endsAt ?? 0

export const getMovieStart = (timeline: MovieTimelineEntry[], episodeNumber: number) =>
  timeline.findLast((entry) => entry.episodeNumber < episodeNumber)?.endsAt ?? 0

/** Where the episodes begin that have no landscape stream. */
export const getSliderBreakPoints = (timeline: MovieTimelineEntry[], episodes: PlaylistEpisode[]) =>
  episodes
    .filter(({ horizontalStreamUrl }) => !horizontalStreamUrl)
    .map(({ number }) => getMovieStart(timeline, number))

/** An episode's clip as a part of the movie. */
export function placeInMovie(
  { get, subscribe }: Playback,
  timeline: MovieTimelineEntry[],
  episodeNumber: number,
): Playback {
  const start = getMovieStart(timeline, episodeNumber)
  const durationMillis = getMovieDuration(timeline)
  return {
    subscribe,
    get() {
      const info = get()
      return { ...info, positionMillis: start + info.positionMillis, durationMillis }
    },
  }
}
