import { router, useLocalSearchParams, useNavigation, useRootNavigationState } from 'expo-router'
import { useEffect, useEffectEvent, useMemo, useState } from 'react'
import { queryKeys } from '@/client/queryKeys'
import { api, retryQuery } from '@/client/serviceClient'
import { toSeriesId } from '@/modules/series'
import { alert } from '@/platform/ui/dialogs'
import { useAppSelector, useUser } from '@/state/hooks'
import type { PlaylistSeriesInfo } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'
import { i18n } from '@/texts/i18n'

type PlaylistParams = { seriesId?: string; slug?: string; source?: string; episodeNumber?: string }

/** Finds the series by the id or slug in the route. If there is none, shows an alert and opens the home screen. */
export function useRouteSeries() {
  const { slug = '', source = '', episodeNumber, ...params } = useLocalSearchParams<PlaylistParams>()
  const routeSeriesId = toSeriesId(params.seriesId)
  const navigation = useNavigation<{ setParams: (changes: PlaylistParams) => void }>()
  const { userId } = useUser()
  const isNavigationReady = Boolean(useRootNavigationState()?.key)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the cover can depend on the viewer's A/B tests
  const openedWith = useMemo<PlaylistSeriesInfo | undefined>(
    () => store.getState().playlist.playlistSeriesInfo[routeSeriesId],
    [routeSeriesId, userId],
  )
  const isNamed = slug !== '' || routeSeriesId !== 0

  const { queryKey } = queryKeys.series.details(`${params.seriesId ?? ''}${slug}`)
  const { data, error, isLoading } = api.v2.series.details.useQuery({
    queryKey,
    queryData: { query: slug ? { slug } : { seriesId: routeSeriesId } },
    enabled: !openedWith?.title && isNamed && userId !== '',
  })
  const details = data?.body
  const isMissing = details?.isComingSoon || (error && 'status' in error && error.status === 404)

  const goHome = useEffectEvent(() => {
    if (isNamed) alert(i18n.t('errors:series_not_found'))
    router.dismissTo('/(tabs)')
  })
  const isLost = !isNamed || isMissing
  useEffect(() => {
    if (isNavigationReady && isLost) goHome()
  }, [isNavigationReady, isLost])

  const [usedNumber, setUsedNumber] = useState<string>()
  // Remove the episode number from the route only after `NavigationHistoryTracker` has tracked this screen, because the
  // event contains the number.
  const recordedNumber = useAppSelector(({ session }) => session.navigationHistory[0]?.params.episodeNumber)
  const isObsolete =
    episodeNumber !== undefined && episodeNumber === usedNumber && episodeNumber === recordedNumber
  useEffect(() => {
    if (isObsolete) navigation.setParams({ episodeNumber: undefined })
  }, [navigation, isObsolete])

  return {
    seriesId: isLost ? 0 : (details?.id ?? routeSeriesId),
    slug: slug || details?.slug || '',
    info: details ?? openedWith,
    lookup: {
      isLoading,
      hasFailed: Boolean(error) && !isLoading && !isMissing,
      retry: () => retryQuery(queryKey),
    },
    source,
    episodeNumber,
    /** Call when the linked episode has opened. Otherwise a reload of the page would open it again. */
    clearEpisodeNumber: () => setUsedNumber(episodeNumber),
  }
}
