import { isLocked, type PlaylistEpisode } from '@/contract/records/playlist'
import type { SeriesProgress } from '@/contract/records/progress'

export interface InitialProgress {
  /** -1 if the playlist is empty. */
  indexInPlaylist: number
  /** The episode that `positionMillis` belongs to, even if the playlist lacks it by now. -1 if there is none. */
  episodeId: number
  positionMillis: number
  /** The player was opened by a link to this episode, so the viewer's progress is ignored. */
  isLinked?: boolean
}

/** If no more than this is left of an episode, it starts again from the beginning, except at its very end. */
const MIN_REMAINING_MS = 5_000

export function determineStartingPosition(positionMillis?: number, durationMillis?: number) {
  if (positionMillis === undefined || durationMillis === undefined) return 0
  const remaining = durationMillis - positionMillis
  return remaining > 0 && remaining <= MIN_REMAINING_MS ? 0 : positionMillis
}

/** Returns the id of the episode where the viewer stopped. Undefined if the series starts from the beginning. */
function getEpisodeToResume(progress?: SeriesProgress) {
  const isOpen = progress && !progress.isCompleted && progress.currentEpisodeId > 0
  return isOpen ? progress.currentEpisodeId : undefined
}

/** Returns the linked episode, otherwise the one where the viewer stopped, otherwise the first one. */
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

interface StartInputs {
  episodes: PlaylistEpisode[]
  progress?: SeriesProgress
  linkedEpisodeNumber?: string
  /** True while a newer list of episodes loads. */
  isFetching: boolean
  /** True while the app waits for progress from other devices. */
  isProgressPending: boolean
}

/** Returns where the player opens, or undefined if it has to wait. */
export function chooseStart({
  episodes,
  progress,
  linkedEpisodeNumber,
  isFetching,
  isProgressPending,
}: StartInputs) {
  if (episodes.length === 0) return undefined
  const start = getStartingPlaylistItem(episodes, progress, linkedEpisodeNumber)
  if (start.isLinked) return start
  // A stored list may lack the episode, or still contain it as locked.
  const resumedId = getEpisodeToResume(progress)
  const canResume = resumedId === undefined || episodes.some((one) => one.id === resumedId && !isLocked(one))
  return isProgressPending || (isFetching && !canResume) ? undefined : start
}

/** If the id isn't in the list, returns the episode with the same number, or the last one before that number. */
export function findEpisodeIndex(
  episodes: PlaylistEpisode[],
  { id, number }: Pick<PlaylistEpisode, 'id' | 'number'>,
) {
  const sameEpisode = episodes.findIndex((episode) => episode.id === id)
  return sameEpisode < 0 ? episodes.findLastIndex((episode) => episode.number <= number) : sameEpisode
}
