import { Redirect, useLocalSearchParams } from 'expo-router'
import { toSeriesId } from '@/modules/series'
import { RecommendationScreen } from './RecommendationScreen'

/** The route of the sheet that follows a series: reads what it was opened with. */
export function Recommendation() {
  const { seriesId, countdown, doubleBackOnClose, source } = useLocalSearchParams<{
    seriesId?: string
    countdown?: string
    doubleBackOnClose?: string
    source?: string
  }>()
  const id = toSeriesId(seriesId)
  if (!id) return <Redirect href="/" />
  return (
    <RecommendationScreen
      seriesId={id}
      countdown={Number(countdown) || undefined}
      doubleBackOnClose={Boolean(doubleBackOnClose)}
      source={source}
    />
  )
}
