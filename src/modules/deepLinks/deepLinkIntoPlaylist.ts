import { trackInfo } from '@/analytics/trackInfo'
import { api } from '@/client/serviceClient'
import { navigateToPlaylist } from '@/modules/series'

interface SeriesLink {
  seriesId?: number
  /** Counts more than the id. */
  slug?: string
  episodeNumber?: number
  shouldReplace: boolean
}

/** Opens the player with the series' title and cover. A series that the service doesn't find opens nothing. */
export async function deepLinkIntoPlaylist({ seriesId, slug, episodeNumber, shouldReplace }: SeriesLink) {
  if (!seriesId && !slug) {
    trackInfo('deeplink-series-navigate-to-playlist-missing-params', { seriesId, slug })
    return
  }
  trackInfo('deeplink-series-navigate-to-playlist--start', { seriesId })
  const query = slug ? { slug } : { seriesId: seriesId ?? 0 }
  const answer = await api.v2.series.details.query({ query }).catch(() => undefined)
  if (answer?.status !== 200 || !answer.body) {
    trackInfo('deeplink-series-details-failed', { seriesId, body: answer?.body, slug })
    return
  }
  const { id, title, coverUrl, metadataTestVariantId, metadataTestVariantName } = answer.body
  const entry = {
    seriesId: id,
    source: 'deeplink',
    slug: answer.body.slug,
    title,
    coverUrl,
    metadataTestVariantId,
    metadataTestVariantName,
    episodeNumber,
    shouldReplace,
  }
  trackInfo('deeplink-series-navigate-to-playlist--success', entry)
  navigateToPlaylist(entry)
}
