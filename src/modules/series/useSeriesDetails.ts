import { useLayoutEffect, useState } from 'react'
import { api } from '@/client/serviceClient'
import type { SeriesDetails } from '@/contract/records/series'
import { seriesDetailsSelectors, updateSeries } from '@/state/slices/seriesDetailsSlice'
import { store } from '@/state/store'

async function fetchSeriesDetails(seriesId: number): Promise<SeriesDetails | undefined> {
  try {
    const { status, body } = await api.v1.series.details.query({ params: { seriesId } })
    return status === 200 && body ? body : undefined
  } catch {
    return undefined
  }
}

/** A series that this run knows already, or else asks the service for. For one series in a component's life. */
export function useSeriesDetails(seriesId: number | string | undefined) {
  const id = seriesId === undefined ? Number.NaN : Number(seriesId)
  const [seriesDetails, setSeriesDetails] = useState<SeriesDetails | undefined>(() =>
    seriesDetailsSelectors.selectById(store.getState(), id),
  )
  const [isBusy, setIsBusy] = useState(false)

  // Before the first drawing, which would tell that there are no details.
  useLayoutEffect(() => {
    if (Number.isNaN(id) || seriesDetails) return
    let isCurrent = true
    setIsBusy(true)
    void fetchSeriesDetails(id).then((details) => {
      if (!isCurrent) return
      setIsBusy(false)
      if (!details) return
      setSeriesDetails(details)
      store.dispatch(updateSeries(details))
    })
    return () => {
      isCurrent = false
    }
  }, [id, seriesDetails])

  return { seriesDetails, isBusy }
}
