import { listOf, number, object, optional, type Reader, string } from '../readers'

export interface Branch {
  id: number
  name: string
}

export interface PlaylistEpisode {
  id: number
  /** 0 is the trailer. */
  number: number
  title: string
  seriesId: number
  /** In coins. */
  cost: number
  posterUrl: string
  horizontalPosterUrl: string
  liquidPosterUrl: string
  subtitlesUrl: string | null
  /** Empty if locked. */
  protectedStreamUrl: string
  /** Empty if locked or if there is no landscape version. */
  horizontalStreamUrl: string
  liquidStreamUrl: string
}

/** Also true for a missing episode. */
export const isLocked = (episode: Pick<PlaylistEpisode, 'protectedStreamUrl'> | undefined) =>
  !episode?.protectedStreamUrl

/** Trailers, first episodes and free episodes are never for sale: without a stream, they are just missing. */
export const isForSale = (episode: Pick<PlaylistEpisode, 'protectedStreamUrl' | 'cost' | 'number'>) =>
  isLocked(episode) && episode.cost > 0 && episode.number > 1

export const readBranch: Reader<Branch> = object({ id: number })
export const readEpisode: Reader<PlaylistEpisode> = object({ id: number, number })

export interface SeriesPlaylistItem {
  /** The app ignores all items except those of the type "episode". */
  type: string
  data: PlaylistEpisode
}

/** The series in the player, as events and unlock requests refer to it. */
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
  /** In playing order, starting with the trailer. */
  playlistItems: SeriesPlaylistItem[]
  branchData: Branch
  /** Including the trailer. */
  totalEpisodesPublished: number
  /** Only if requested. */
  episodesMetadata?: EpisodeMetadata[]
  isHorizontalReady: boolean
}

export const readPlaylist: Reader<SeriesPlaylist> = object({
  playlistItems: listOf(object<SeriesPlaylistItem>({ type: string, data: readEpisode })),
  branchData: readBranch,
  episodesMetadata: optional(listOf(object<EpisodeMetadata>({ episodeId: number }))),
})
