import { useEffect, useEffectEvent } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import type { PlayerSeries } from '@/contract/records/playlist'
import { adjustService } from '@/modules/attribution'

interface OpeningEventsProps {
  series: PlayerSeries
  /** The screen that opened the player. */
  source: string
  isOpened: boolean
  isEmpty: boolean
}

/** Tracks that the viewer has opened a series, or that it has no episodes. */
export function useOpeningEvents({ series, source, isOpened, isEmpty }: OpeningEventsProps) {
  const trackOpening = useEffectEvent(() => {
    trackInfo('series-opened', { ...series, source })
    void adjustService.trackEvent('view_content')
  })
  useEffect(() => {
    if (isOpened) trackOpening()
  }, [isOpened])

  const { seriesId, seriesSlug } = series
  useEffect(() => {
    if (isEmpty) trackInfo('series-playlist-rendered-empty', { seriesId, seriesSlug, source })
  }, [isEmpty, seriesId, seriesSlug, source])
}
