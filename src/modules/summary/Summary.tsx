import { Redirect, useLocalSearchParams } from 'expo-router'
import { toSeriesId } from '@/modules/series'
import { SummaryScreen } from './SummaryScreen'

export function Summary() {
  const { seriesId, countdown, doubleBackOnClose } = useLocalSearchParams<{
    seriesId?: string
    countdown?: string
    doubleBackOnClose?: string
  }>()
  const id = toSeriesId(seriesId)
  if (!id) return <Redirect href="/" />
  return (
    <SummaryScreen
      seriesId={id}
      countdown={Number(countdown) || undefined}
      doubleBackOnClose={Boolean(doubleBackOnClose)}
    />
  )
}
