import { router } from 'expo-router'
import { trackInfo } from '@/analytics/trackInfo'
import { api } from '@/client/serviceClient'
import { openPlayer } from '@/modules/series'

/** Replaces the survey with the player of the series, or with the tabs if the series doesn't exist. */
export async function openSeries(seriesId: number) {
  trackInfo('deeplink-series-navigate-to-playlist--start', { seriesId })
  const { status, body } = await api.v1.series.details.query({ params: { seriesId } })
  if (status !== 200 || !body) {
    trackInfo('deeplink-series-details-failed', { seriesId, body })
    router.replace('/(tabs)')
    return
  }
  trackInfo('deeplink-series-navigate-to-playlist--success', { seriesId })
  openPlayer(body, 'deeplink', { shouldReplace: true })
}
