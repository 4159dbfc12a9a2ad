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
  /** Empty: locked. */
  protectedStreamUrl: string
  /** Empty: locked, or there is none. */
  horizontalStreamUrl: string
  liquidStreamUrl: string
}

/** The viewer gets no stream of it, nor of one that isn't there. */
export const isLocked = (episode: Pick<PlaylistEpisode, 'protectedStreamUrl'> | undefined) =>
  !episode?.protectedStreamUrl

/** Locked, and to be bought: without a stream, a trailer, a first or a free episode is only missing. */
export const isForSale = (episode: Pick<PlaylistEpisode, 'protectedStreamUrl' | 'cost' | 'number'>) =>
  isLocked(episode) && episode.cost > 0 && episode.number > 1

export const readBranch: Reader<Branch> = object({ id: number })
export const readEpisode: Reader<PlaylistEpisode> = object({ id: number, number })

export interface SeriesPlaylistItem {
  /** Items of any other kind than "episode" are passed over. */
  type: string
  data: PlaylistEpisode
}

/** A series as the player shows it: what events and unlocks tell of it. */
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
  /** In playing order, the trailer first. */
  playlistItems: SeriesPlaylistItem[]
  branchData: Branch
  /** The trailer included. */
  totalEpisodesPublished: number
  /** Only when asked for. */
  episodesMetadata?: EpisodeMetadata[]
  isHorizontalReady: boolean
}

export const readPlaylist: Reader<SeriesPlaylist> = object({
  playlistItems: listOf(object<SeriesPlaylistItem>({ type: string, data: readEpisode })),
  branchData: readBranch,
  episodesMetadata: optional(listOf(object<EpisodeMetadata>({ episodeId: number }))),
})
