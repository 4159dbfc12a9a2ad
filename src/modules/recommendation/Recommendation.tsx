import { Redirect, useLocalSearchParams } from 'expo-router'
import { toSeriesId } from '@/modules/series'
import { RecommendationScreen } from './RecommendationScreen'

export function Recommendation() {
  const { seriesId, countdown, doubleBackOnClose, source } = useLocalSearchParams<{
    seriesId?: string
    countdown?: string
    doubleBackOnClose?: string
    source?: string
  }>()
  const id = toSeriesId(seriesId)
  const countdownMs = Number(countdown)
  if (!id || !(countdownMs > 0)) return <Redirect href="/" />
  return (
    <RecommendationScreen
      seriesId={id}
      countdown={countdownMs}
      doubleBackOnClose={Boolean(doubleBackOnClose)}
      source={source}
    />
  )
}
