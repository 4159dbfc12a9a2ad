import type { PlaylistEpisode } from '@/contract/records/playlist'
import type { ClipSource } from '@/modules/reel'
import type { InitialProgress } from './startingPoint'

export function toClipSource(
  episode: PlaylistEpisode,
  start: InitialProgress,
  isMovieMode: boolean,
): ClipSource {
  const { id, protectedStreamUrl, horizontalStreamUrl, posterUrl, horizontalPosterUrl } = episode
  // In movie mode, episodes without a landscape stream play in portrait.
  const isWide = isMovieMode && Boolean(horizontalStreamUrl)
  return {
    id,
    uri: isWide ? horizontalStreamUrl : protectedStreamUrl,
    posterUrl: (isMovieMode && horizontalPosterUrl) || posterUrl,
    isWide,
    positionMillis: id === start.episodeId ? start.positionMillis : 0,
  }
}
