import type { ImageProps } from 'expo-image'
import { router } from 'expo-router'
import { memo, useEffect } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import type { SeriesDetails } from '@/contract/records/series'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { selectSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { setSummaryData } from '@/state/slices/summarySlice'
import { store } from '@/state/store'
import { CoverImage } from './CoverImage'
import { openPlayer } from './navigateToPlaylist'

let gap: number | undefined

/** The gap that a cover leaves to its right. The first covers decide for the whole run, or all would jump. */
export function useCoverGap() {
  const { isVariant } = useSafeABTest('testUpdateFontsAndSpacing')
  gap ??= isVariant ? 8 : 10
  return gap
}

interface SeriesCoverProps extends SeriesDetails {
  coverSize: { width: number; height: number }
  /** The list that the cover is in. */
  source: 'home' | 'search' | 'shelves'
  loading?: ImageProps['loading']
  /** Comes first; the series opens when it is done. */
  onClick?: () => unknown
}

/** Leads into the player when the viewer has begun the series, and else to its summary. */
function openSeries(series: SeriesDetails) {
  const { id: seriesId, slug, title, summary, episodesCount, coverUrl } = series
  if (selectSeriesProgress(store.getState(), seriesId).seriesProgressData) {
    openPlayer(series, 'series_cover')
    return
  }
  store.dispatch(setSummaryData({ seriesId, data: { slug, title, summary, episodesCount, coverUrl } }))
  router.push({ pathname: '/summary', params: { seriesId: String(seriesId) } })
}

export const SeriesCover = memo(function SeriesCover(props: SeriesCoverProps) {
  const { coverSize, source, loading, onClick, ...series } = props
  const { id: seriesId, title, coverUrl, metadataTestVariantId, metadataTestVariantName } = series
  const marginRight = useCoverGap()

  useEffect(() => {
    trackInfo('cover-impression', { seriesId, metadataTestVariantId, metadataTestVariantName, source })
  }, [seriesId, metadataTestVariantId, metadataTestVariantName, source])

  async function open() {
    try {
      await onClick?.()
    } catch {
      return
    }
    openSeries(series)
  }

  return (
    <CoverImage
      source={coverUrl}
      {...coverSize}
      loading={loading}
      label={title}
      onPress={open}
      containerStyle={{ marginRight }}
    />
  )
})
