import { useLayoutEffect, useState } from 'react'
import { isTemporaryFailure, retryWhileUnreachable } from '@/client/retry'
import { api } from '@/client/serviceClient'
import type { SeriesDetails } from '@/contract/records/series'
import { seriesDetailsSelectors, updateSeries } from '@/state/slices/seriesDetailsSlice'
import { store } from '@/state/store'

const findSeriesDetails = (seriesId: number): SeriesDetails | undefined =>
  seriesDetailsSelectors.selectById(store.getState(), seriesId)

/**
 * Returns the details from the store, or fetches and stores them. Resolves to null if there is no such series, and to
 * undefined if the request fails.
 */
export async function fetchSeriesDetails(seriesId: number) {
  const stored = findSeriesDetails(seriesId)
  if (stored) return stored
  try {
    const response = await api.v1.series.details.query({ params: { seriesId } })
    if (isTemporaryFailure(response)) return undefined
    const { status, body } = response
    if (status !== 200 || !body) return null
    store.dispatch(updateSeries(body))
    return body
  } catch {
    return undefined
  }
}

/** Doesn't update if `seriesId` changes: render the component with another `key` for each series. */
export function useSeriesDetails(seriesId: number | string | undefined) {
  const id = seriesId === undefined ? Number.NaN : Number(seriesId)
  const [seriesDetails, setSeriesDetails] = useState(() => findSeriesDetails(id))
  const [isBusy, setIsBusy] = useState(false)

  // A layout effect sets `isBusy` before the first frame, which would otherwise show that there is no summary.
  useLayoutEffect(() => {
    if (Number.isNaN(id) || seriesDetails) return
    let isCurrent = true
    setIsBusy(true)
    async function load() {
      const details = await fetchSeriesDetails(id)
      if (!isCurrent) return 'cancelled'
      setIsBusy(false)
      if (details) setSeriesDetails(details)
      return details === undefined ? 'unreachable' : 'loaded'
    }
    void retryWhileUnreachable(load, () => !isCurrent)
    return () => {
      isCurrent = false
    }
  }, [id, seriesDetails])

  return { seriesDetails, isBusy }
}
