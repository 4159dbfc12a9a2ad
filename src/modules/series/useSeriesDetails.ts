import { useLayoutEffect, useState } from 'react'
import { api } from '@/client/serviceClient'
import type { SeriesDetails } from '@/contract/records/series'
import { seriesDetailsSelectors, updateSeries } from '@/state/slices/seriesDetailsSlice'
import { store } from '@/state/store'

const findSeriesDetails = (seriesId: number): SeriesDetails | undefined =>
  seriesDetailsSelectors.selectById(store.getState(), seriesId)

/** What this run knows of the series, or else what the service says, which the run then knows. */
export async function fetchSeriesDetails(seriesId: number) {
  const known = findSeriesDetails(seriesId)
  if (known) return known
  try {
    const { status, body } = await api.v1.series.details.query({ params: { seriesId } })
    if (status !== 200 || !body) return undefined
    store.dispatch(updateSeries(body))
    return body
  } catch {
    return undefined
  }
}

/** A series that this run knows already, or else asks the service for. For one series in a component's life. */
export function useSeriesDetails(seriesId: number | string | undefined) {
  const id = seriesId === undefined ? Number.NaN : Number(seriesId)
  const [seriesDetails, setSeriesDetails] = useState(() => findSeriesDetails(id))
  const [isBusy, setIsBusy] = useState(false)

  // Before the first drawing, which would tell that there are no details.
  useLayoutEffect(() => {
    if (Number.isNaN(id) || seriesDetails) return
    let isCurrent = true
    setIsBusy(true)
    void fetchSeriesDetails(id).then((details) => {
      if (!isCurrent) return
      setIsBusy(false)
      if (details) setSeriesDetails(details)
    })
    return () => {
      isCurrent = false
    }
  }, [id, seriesDetails])

  return { seriesDetails, isBusy }
}
