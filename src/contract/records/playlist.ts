import { listOf, number, optional, type Reader, record, text } from '../readers'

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

export const readBranch: Reader<Branch> = record({ id: number })
export const readEpisode: Reader<PlaylistEpisode> = record({ id: number, number })

export interface SeriesPlaylistItem {
  /** Items of any other kind than "episode" are passed over. */
  type: string
  data: PlaylistEpisode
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

export const readPlaylist: Reader<SeriesPlaylist> = record({
  playlistItems: listOf(record<SeriesPlaylistItem>({ type: text, data: readEpisode })),
  branchData: readBranch,
  episodesMetadata: optional(listOf(record<EpisodeMetadata>({ episodeId: number }))),
})
