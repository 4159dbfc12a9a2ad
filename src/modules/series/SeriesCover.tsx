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

/** The margin to the right of a cover. Later changes of the A/B test are ignored: they would move the covers. */
export function useCoverGap() {
  const { isVariant } = useSafeABTest('testUpdateFontsAndSpacing')
  gap ??= isVariant ? 8 : 10
  return gap
}

interface SeriesCoverProps extends SeriesDetails {
  coverSize: { width: number; height: number }
  /** The list that contains the cover, for analytics events. */
  source: 'home' | 'search' | 'shelves'
  loading?: ImageProps['loading']
  /** Called before the series opens. If the returned promise rejects, the series doesn't open. */
  onClick?: () => unknown
}

/** Opens the player if the viewer has started the series, and the summary screen otherwise. */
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
