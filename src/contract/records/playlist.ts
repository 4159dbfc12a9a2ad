import { listOf, number, object, optional, type Reader, string } from '../readers'

export interface Branch {
  id: number
  name: string
}

export interface PlaylistEpisode {
  id: number
  /** 0 for the trailer. */
  number: number
  title: string
  seriesId: number
  /** Price in coins. */
  cost: number
  posterUrl: string
  horizontalPosterUrl: string
  liquidPosterUrl: string
  subtitlesUrl: string | null
  /** URL of the video stream. Empty if the episode is locked. */
  protectedStreamUrl: string
  /** URL of the landscape stream. Empty if the episode is locked or has no landscape version. */
  horizontalStreamUrl: string
  liquidStreamUrl: string
}

/**
 * Whether the viewer still has to unlock the episode. An undefined episode, such as one after the end of the list,
 * counts as locked.
 */
export const isLocked = (episode: Pick<PlaylistEpisode, 'protectedStreamUrl'> | undefined) =>
  !episode?.protectedStreamUrl

/**
 * Whether the viewer can buy the episode. Trailers, first episodes and free episodes aren't sold: if they have no
 * stream, their video is missing.
 */
export const isForSale = (episode: Pick<PlaylistEpisode, 'protectedStreamUrl' | 'cost' | 'number'>) =>
  isLocked(episode) && episode.cost > 0 && episode.number > 1

export const readBranch: Reader<Branch> = object({ id: number })
export const readEpisode: Reader<PlaylistEpisode> = object({ id: number, number })

export interface SeriesPlaylistItem {
  /** The app ignores all items except those of the type "episode". */
  type: string
  data: PlaylistEpisode
}

/** The series in the player. Some analytics events contain all of these fields. */
export interface PlayerSeries {
  seriesId: number
  seriesSlug: string
  seriesTitle: string
  branchId: number
  branchName: string
  metadataTestVariantId?: string
  metadataTestVariantName?: string
}

export interface EpisodeMetadata {
  episodeId: number
  episodeNumber: number
  durationInMs?: number
}

export interface SeriesPlaylist {
  /** Episodes in playing order, starting with the trailer. */
  playlistItems: SeriesPlaylistItem[]
  branchData: Branch
  /** Number of published episodes, including the trailer. */
  totalEpisodesPublished: number
  /** Only set if the request contains `includeEpisodeDurations`. */
  episodesMetadata?: EpisodeMetadata[]
  isHorizontalReady: boolean
}

export const readPlaylist: Reader<SeriesPlaylist> = object({
  playlistItems: listOf(object<SeriesPlaylistItem>({ type: string, data: readEpisode })),
  branchData: readBranch,
  episodesMetadata: optional(listOf(object<EpisodeMetadata>({ episodeId: number }))),
})
