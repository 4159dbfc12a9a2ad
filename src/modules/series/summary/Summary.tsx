import { Redirect, useLocalSearchParams } from 'expo-router'
import { SummaryScreen } from './SummaryScreen'

/** The route of the summary sheet: reads what it was opened with. */
export function Summary() {
  const { seriesId, countdown, doubleBackOnClose } = useLocalSearchParams<{
    seriesId?: string
    countdown?: string
    doubleBackOnClose?: string
  }>()
  // A text that is no number names no series.
  const id = Number(seriesId || undefined)
  if (Number.isNaN(id)) return <Redirect href="/" />
  return (
    <SummaryScreen
      seriesId={id}
      countdown={Number(countdown) || undefined}
      doubleBackOnClose={Boolean(doubleBackOnClose)}
    />
  )
}
