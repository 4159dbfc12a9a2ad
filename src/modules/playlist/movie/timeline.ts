import type { EpisodeMetadata, PlaylistEpisode } from '@/contract/records/playlist'
import type { Playback } from '@/modules/reel'

export interface MovieTimelineEntry {
  episodeId: number
  episodeNumber: number
  /** Position in ms from the start of the movie. */
  endsAt: number
}

/** Calculates where each episode ends if all of them, including locked ones, play one after another as a movie. */
export function layOutTimeline(metadata: EpisodeMetadata[]): MovieTimelineEntry[] {
  let endsAt = 0
  return [...metadata]
    .sort((a, b) => a.episodeNumber - b.episodeNumber)
    .map(({ episodeId, episodeNumber, durationInMs }) => {
      endsAt += durationInMs ?? 0
      return { episodeId, episodeNumber, endsAt }
    })
}

/** Returns 0 if the service has returned no durations. */
export const getMovieDuration = (timeline: MovieTimelineEntry[]) => timeline.at(-1)?.endsAt ?? 0

export const getMovieStart = (timeline: MovieTimelineEntry[], episodeNumber: number) =>
  timeline.findLast((entry) => entry.episodeNumber < episodeNumber)?.endsAt ?? 0

/** Returns the start positions of the episodes that have no landscape stream. */
export const getSliderBreakPoints = (timeline: MovieTimelineEntry[], episodes: PlaylistEpisode[]) =>
  episodes
    .filter(({ horizontalStreamUrl }) => !horizontalStreamUrl)
    .map(({ number }) => getMovieStart(timeline, number))

/** Converts the position in an episode to the position in the movie. */
export function toMoviePlayback(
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
