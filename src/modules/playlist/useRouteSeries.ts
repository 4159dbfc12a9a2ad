import { router, useLocalSearchParams, useRootNavigationState } from 'expo-router'
import { useEffect, useEffectEvent, useMemo } from 'react'
import { retryQuery } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { toSeriesId } from '@/modules/series'
import { alert } from '@/platform/ui/dialogs'
import { useUser } from '@/state/hooks'
import type { PlaylistSeriesInfo } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'
import { i18n } from '@/texts/i18n'

type SeriesParams = { seriesId?: string; slug?: string; source?: string }

/** Finds the series by the id or slug in the route. If there is none, shows an alert and opens the home screen. */
export function useRouteSeries() {
  const { slug = '', source = '', ...params } = useLocalSearchParams<SeriesParams>()
  const routeSeriesId = toSeriesId(params.seriesId)
  const isNamed = slug !== '' || routeSeriesId !== 0
  const { userId } = useUser()
  // biome-ignore lint/correctness/useExhaustiveDependencies: the cover can depend on the viewer's A/B tests
  const openedWith = useMemo<PlaylistSeriesInfo | undefined>(
    () => store.getState().playlist.playlistSeriesInfo[routeSeriesId],
    [routeSeriesId, userId],
  )

  const { queryKey } = queryKeys.series.details(`${params.seriesId ?? ''}${slug}`)
  const { data, error, isLoading } = api.v2.series.details.useQuery({
    queryKey,
    queryData: { query: slug ? { slug } : { seriesId: routeSeriesId } },
    enabled: !openedWith?.title && isNamed && userId !== '',
  })
  const details = data?.body
  const isMissing = details?.isComingSoon || (error && 'status' in error && error.status === 404)

  const isNavigationReady = Boolean(useRootNavigationState()?.key)
  const hasNothingToPlay = !isNamed || isMissing
  const goHome = useEffectEvent(() => {
    if (isMissing) alert(i18n.t('errors:series_not_found'))
    router.dismissTo('/(tabs)')
  })
  useEffect(() => {
    if (isNavigationReady && hasNothingToPlay) goHome()
  }, [isNavigationReady, hasNothingToPlay])

  return {
    seriesId: isMissing ? 0 : (details?.id ?? routeSeriesId),
    slug: slug || details?.slug || '',
    info: details ?? openedWith,
    lookup: {
      isLoading,
      hasFailed: Boolean(error) && !isLoading && !isMissing,
      retry: () => retryQuery(queryKey),
    },
    source,
  }
}
