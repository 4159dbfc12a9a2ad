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
  const time = Number(countdown)
  // Without a time to start in there is no sheet, and nothing else to see here.
  if (!id || !(time > 0)) return <Redirect href="/" />
  return (
    <RecommendationScreen
      seriesId={id}
      countdown={time}
      doubleBackOnClose={Boolean(doubleBackOnClose)}
      source={source}
    />
  )
}
