import type { PlaylistEpisode } from '@/contract/records/playlist'
import type { SeriesProgress } from '@/contract/records/progress'

export interface InitialProgress {
  /** -1 when the list is empty. */
  indexInPlaylist: number
  /** The position counts for this episode alone; it may be missing from the list. -1: none. */
  episodeId: number
  positionMillis: number
  /** A link has chosen it, whatever place the viewer had. */
  isLinked?: boolean
}

/** Whoever stopped this close to the end sees the episode again. */
const REPLAYED_END_MILLIS = 5_000

export function determineStartingPosition(positionMillis?: number, durationMillis?: number) {
  if (positionMillis === undefined || durationMillis === undefined) return 0
  const remaining = durationMillis - positionMillis
  return remaining > 0 && remaining <= REPLAYED_END_MILLIS ? 0 : positionMillis
}

/** The episode that the progress leads back to. */
export function getEpisodeToResume(progress?: SeriesProgress) {
  const isOpen = progress && !progress.isCompleted && progress.currentEpisodeId > 0
  return isOpen ? progress.currentEpisodeId : undefined
}

/** A linked episode comes first, then the viewer's own progress, then the first episode. */
export function getStartingPlaylistItem(
  episodes: PlaylistEpisode[],
  progress?: SeriesProgress,
  linkedEpisodeNumber?: string,
): InitialProgress {
  const linkedNumber = Number(linkedEpisodeNumber)
  const linkedIndex = linkedNumber ? episodes.findLastIndex(({ number }) => number === linkedNumber) : -1
  const linked = episodes[linkedIndex]
  if (linked) return { indexInPlaylist: linkedIndex, episodeId: linked.id, positionMillis: 0, isLinked: true }

  const resumedId = getEpisodeToResume(progress)
  if (resumedId === undefined) {
    return {
      indexInPlaylist: episodes.length > 0 ? 0 : -1,
      episodeId: episodes[0]?.id ?? -1,
      positionMillis: 0,
    }
  }
  const number = progress?.currentEpisodeNumber ?? 0
  const resumedIndex = findEpisodeIndex(episodes, { id: resumedId, number })
  return {
    indexInPlaylist: resumedIndex < 0 && episodes.length > 0 ? 0 : resumedIndex,
    episodeId: resumedId,
    positionMillis: determineStartingPosition(progress?.currentPosition, progress?.currentDuration),
  }
}

/** If the list lacks the episode, the one with the same number or the last one before it. */
export function findEpisodeIndex(
  episodes: PlaylistEpisode[],
  { id, number }: Pick<PlaylistEpisode, 'id' | 'number'>,
) {
  const sameEpisode = episodes.findIndex((episode) => episode.id === id)
  return sameEpisode < 0 ? episodes.findLastIndex((episode) => episode.number <= number) : sameEpisode
}
