import { useQuery } from '@tanstack/react-query'
import { useMemo } from 'react'
import { oneMinute } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import type { DiscoveryShelf } from '@/contract/records/series'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { useSafeVariant } from '@/flags/useSafeVariant'
import { useAppSelector, useUser } from '@/state/hooks'
import { localStorage } from '@/state/storage/localStorage'
import { useTranslation } from '@/texts/useTranslation'
import { resolveRecommendationsOverride, selectShelvesRequest, shelvesQuery } from '../shelvesQuery'
import { useStabilizedDiscoveryShelves } from '../useStabilizedDiscoveryShelves'
import { createContinueWatchingShelf, extractSeriesDetails } from './continueWatching'

const noShelves: DiscoveryShelf[] = []

function useDeveloperShelves() {
  const { userId } = useUser()
  const language = useCurrentLanguage()
  const isEnabled = localStorage.get('showDeveloperShelves') === true
  const { data } = useQuery({
    queryKey: queryKeys.developerShelves.all({ userId, language }).queryKey,
    queryFn: () => api.v3.discovery.developerShelves.queryOrFail({ query: { language } }),
    staleTime: oneMinute,
    refetchOnMount: false,
    enabled: isEnabled,
  })
  return isEnabled && data?.status === 200 ? data.body : noShelves
}

/** Fetches the shelves. Returns the response, and the sections that the home screen shows. */
export function useHomeShelves() {
  const { t } = useTranslation()
  const { userId } = useUser()
  const language = useCurrentLanguage()
  const request = useAppSelector(selectShelvesRequest)
  const localProgressData = useAppSelector((state) => state.seriesProgress)
  const promoCover = useSafeVariant('testPromoCover')

  const query = useQuery({
    ...shelvesQuery({ userId, language, ...request }),
    // Wait for the user id. It is part of the query key, so the shelves would otherwise be requested twice.
    enabled: userId !== '',
  })
  const response = query.data?.status === 200 ? query.data.body : undefined

  const shelves = useStabilizedDiscoveryShelves({
    queryData: query.data,
    resetDeps: [
      userId,
      language,
      request.genreSelected,
      resolveRecommendationsOverride(),
      promoCover.isOverridden,
      promoCover.variantName,
    ],
  })
  const allSeriesDetails = useMemo(() => extractSeriesDetails(shelves), [shelves])
  const developerShelves = useDeveloperShelves()

  const continueWatching = useMemo(
    () =>
      createContinueWatchingShelf({
        title: t('discovery:continue_watching_shelf'),
        remoteProgressData: response?.continueWatchingSeries ?? [],
        localProgressData,
        remoteAllSeriesDetails: allSeriesDetails,
      }),
    [t, response?.continueWatchingSeries, localProgressData, allSeriesDetails],
  )
  const sections = useMemo(
    () => [continueWatching, ...developerShelves, ...shelves].filter((shelf) => shelf.data.length > 0),
    [continueWatching, developerShelves, shelves],
  )
  return { query, response, allSeriesDetails, sections }
}
