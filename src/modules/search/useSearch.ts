import { useEffect, useMemo, useState } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { fifteenMinutes } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { useDebouncedEffect } from '@/components/useDebouncedEffect'
import type { SearchSeries } from '@/contract/records/series'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { useUser } from '@/state/hooks'
import { onFuzzySearch, toSlugs } from './onFuzzySearch'
import { readStoredText, storeText } from './searchStorage'

const TYPING_DELAY_MS = 350

/** The whole catalogue in the viewer's language, the most successful series first. */
function useCatalogue() {
  const { userId } = useUser()
  const language = useCurrentLanguage()
  const { data, isFetchedAfterMount, isFetching, refetch } = api.v2.search.prefetchData.useQuery({
    queryKey: queryKeys.search.prefetchData(userId, language).queryKey,
    queryData: {},
    staleTime: fifteenMinutes,
    enabled: userId !== '',
  })
  const searchData = data?.body
  // The query client returns the same object for an unchanged response, so a refetch doesn't reset the search.
  const series = useMemo(
    () => [...(searchData?.seriesList ?? [])].sort((a, b) => b.successRate - a.successRate),
    [searchData],
  )
  useEffect(() => {
    const defaults = { default5Results: toSlugs(series), defaultResults: series.length }
    trackInfo('search-input-initial-data', { language, ...defaults })
  }, [series, language])

  const hasFailed = isFetchedAfterMount && !data
  return { searchData, series, language, isPending: !data && !hasFailed, hasFailed, isFetching, refetch }
}

export function useSearch() {
  const { searchData, series, language, ...request } = useCatalogue()
  const [text, setText] = useState(readStoredText)
  useEffect(() => storeText(text), [text])
  const [matches, setMatches] = useState<SearchSeries[]>()

  const [lastSeries, setLastSeries] = useState(series)
  if (series !== lastSeries) {
    setLastSeries(series)
    setMatches(undefined)
    // Clear the search text when the catalogue changes, but not when it loads for the first time.
    if (lastSeries.length > 0) setText('')
  }

  function reset() {
    setMatches(undefined)
    trackInfo('search-input-reset')
  }

  useDebouncedEffect(
    () => {
      const controller = new AbortController()
      const { signal } = controller
      void onFuzzySearch({
        text,
        series,
        searchData,
        language,
        setSeries: setMatches,
        resetSeries: reset,
        signal,
      })
      return () => controller.abort()
    },
    // If the catalogue changes, search again only if there is a search text.
    [text, text && series],
    TYPING_DELAY_MS,
  )

  return {
    text,
    setText,
    clear() {
      setText('')
      reset()
    },
    /** Undefined while the whole catalogue is shown. */
    matches,
    catalogue: series,
    request,
  }
}
