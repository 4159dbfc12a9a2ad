import { router } from 'expo-router'
import { performanceLogging } from '@/analytics/performanceLogging'
import type { SeriesDetails } from '@/contract/records/series'
import { type PlaylistSeriesInfo, setPlaylistSeriesInfo } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'
import { expireOldProgress } from './progress/storeResponse'

interface PlayerEntry extends PlaylistSeriesInfo {
  seriesId: number
  slug?: string
  /** The screen or feature that opens the player, for analytics events. */
  source: string
  episodeNumber?: number | string
  shouldReplace?: boolean
}

/** Opens the player. Also stores the title and cover: the player doesn't request a series whose title it has. */
export function navigateToPlaylist(entry: PlayerEntry) {
  const { seriesId, slug, source, episodeNumber, shouldReplace } = entry
  const { title, coverUrl, metadataTestVariantId, metadataTestVariantName } = entry
  performanceLogging.setPlaylistNavigationStart(source)
  expireOldProgress()
  store.dispatch(
    setPlaylistSeriesInfo({ seriesId, title, coverUrl, metadataTestVariantId, metadataTestVariantName }),
  )
  const playlist = {
    pathname: '/playlist',
    params: {
      seriesId: String(seriesId),
      source,
      ...(slug === undefined ? undefined : { slug }),
      ...(episodeNumber === undefined ? undefined : { episodeNumber: String(episodeNumber) }),
    },
  } as const
  if (shouldReplace) router.replace(playlist)
  else router.push(playlist)
}

export function openPlayer(
  series: Pick<SeriesDetails, 'id'> & Partial<SeriesDetails>,
  source: string,
  options?: Pick<PlayerEntry, 'shouldReplace'>,
) {
  const { id: seriesId, slug, title, coverUrl, metadataTestVariantId, metadataTestVariantName } = series
  const info = { title, coverUrl, metadataTestVariantId, metadataTestVariantName }
  navigateToPlaylist({ seriesId, slug, ...info, source, ...options })
}
