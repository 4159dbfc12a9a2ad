import { trackInfo } from '@/analytics/trackInfo'
import { api } from '@/client/serviceClient'
import { navigateToPlaylist } from '@/modules/series'
import { isPlayerShown } from './player'

interface SeriesLink {
  seriesId?: number
  /** If set, the series is looked up by this slug instead of its id. */
  slug?: string
  episodeNumber?: number
  shouldReplace: boolean
}

let lastLookup = 0

/**
 * Cancels the lookup of an older link's series. Call this when a newer link is followed, because otherwise the older
 * link's player would open on top of it.
 */
export function cancelLookup() {
  lastLookup += 1
}

/** Looks up a link's series and opens its player. Opens nothing if the service doesn't find the series. */
export async function deepLinkIntoPlaylist({ seriesId, slug, episodeNumber, shouldReplace }: SeriesLink) {
  if (!seriesId && !slug) {
    trackInfo('deeplink-series-navigate-to-playlist-missing-params', { seriesId, slug })
    return
  }
  trackInfo('deeplink-series-navigate-to-playlist--start', { seriesId })
  const query = slug ? { slug } : { seriesId: seriesId ?? 0 }
  cancelLookup()
  const lookup = lastLookup
  const response = await api.v2.series.details.query({ query }).catch(() => undefined)
  if (lookup !== lastLookup) return
  if (response?.status !== 200 || !response.body) {
    trackInfo('deeplink-series-details-failed', { seriesId, body: response?.body, slug })
    return
  }
  const { id, title, coverUrl, metadataTestVariantId, metadataTestVariantName } = response.body
  const entry = {
    seriesId: id,
    source: 'deeplink',
    slug: response.body.slug,
    title,
    coverUrl,
    metadataTestVariantId,
    metadataTestVariantName,
    episodeNumber,
    // If the viewer has opened another player during the lookup, replace it.
    shouldReplace: shouldReplace || isPlayerShown(),
  }
  trackInfo('deeplink-series-navigate-to-playlist--success', entry)
  navigateToPlaylist(entry)
}
