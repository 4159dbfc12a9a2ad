import { Redirect, useLocalSearchParams } from 'expo-router'
import { RecommendationScreen } from './RecommendationScreen'

/** The route of the sheet that follows a series: reads what it was opened with. */
export function Recommendation() {
  const { seriesId, countdown, doubleBackOnClose, source } = useLocalSearchParams<{
    seriesId?: string
    countdown?: string
    doubleBackOnClose?: string
    source?: string
  }>()
  // A text that is no number names no series.
  const id = Number(seriesId || undefined)
  if (Number.isNaN(id)) return <Redirect href="/" />
  return (
    <RecommendationScreen
      seriesId={id}
      countdown={Number(countdown) || undefined}
      doubleBackOnClose={Boolean(doubleBackOnClose)}
      source={source}
    />
  )
}
