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

/** The series that the link or the caller means. Without a known one the viewer ends up at home. */
export function useRouteSeries() {
  const { slug = '', source = '', episodeNumber, ...params } = useLocalSearchParams<PlaylistParams>()
  const routeSeriesId = toSeriesId(params.seriesId)
  const navigation = useNavigation<{ setParams: (changes: PlaylistParams) => void }>()
  const { userId } = useUser()
  const isNavigationReady = Boolean(useRootNavigationState()?.key)
  const openedWith = useMemo<PlaylistSeriesInfo | undefined>(
    () => store.getState().playlist.playlistSeriesInfo[routeSeriesId],
    [routeSeriesId],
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
  // The visit of this screen is told with the link's episode, and at a start after the episodes are there.
  const toldNumber = useAppSelector(({ session }) => session.navigationHistory[0]?.params.episodeNumber)
  const isSpent = episodeNumber !== undefined && episodeNumber === usedNumber && episodeNumber === toldNumber
  useEffect(() => {
    if (isSpent) navigation.setParams({ episodeNumber: undefined })
  }, [navigation, isSpent])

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
    /** It counts once: whoever loads the page again goes on at their own place. */
    forgetEpisodeNumber: () => setUsedNumber(episodeNumber),
  }
}
