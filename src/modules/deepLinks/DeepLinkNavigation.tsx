import { router } from 'expo-router'
import { useEffect } from 'react'
import { sanitizeParamsForLogging } from '@/analytics/sanitizeUrlForLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { SCREENS_THAT_SHOULD_BE_REPLACED_WHEN_INACTIVE } from '@/state/appConstants'
import { useAppSelector } from '@/state/hooks'
import { type DeeplinkNavigation, setDeeplinkNavigation } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { deepLinkIntoPlaylist } from './deepLinkIntoPlaylist'
import { isHome } from './links'

/** One link may come in several ways; only the last hop of a burst is performed. */
const BURST_MS = 500

function handleDeepLinkNavigation({ screenName, params = {} }: DeeplinkNavigation) {
  store.dispatch(setDeeplinkNavigation())
  const { persistedLocalData, session } = store.getState()
  const { screenBeforeBackgroundAppState = '' } = persistedLocalData
  const { currentScreen = '' } = session
  const shouldReplace =
    currentScreen.includes('/playlist') ||
    SCREENS_THAT_SHOULD_BE_REPLACED_WHEN_INACTIVE.includes(screenBeforeBackgroundAppState) ||
    params.source === 'notification'

  // The first run is over for who comes by a link: the way back leads home.
  if (currentScreen.includes('onboarding')) router.replace('/(tabs)')

  const { seriesId, slug, episodeNumber } = params
  if (screenName.includes('playlist') && (seriesId || slug)) {
    trackInfo('deeplink-series--deeplinked-into-series', {
      screenName,
      params,
      shouldReplace,
      screenBeforeBackgroundAppState,
    })
    void deepLinkIntoPlaylist({
      seriesId: Number(seriesId) || undefined,
      slug,
      episodeNumber: Number(episodeNumber) || undefined,
      shouldReplace,
    })
    return
  }
  trackInfo('deeplink-series--deeplinked-into-path', sanitizeParamsForLogging({ screenName, params }))
  if (isHome(screenName)) router.replace({ pathname: '/(tabs)', params })
  else if (shouldReplace) router.replace({ pathname: screenName as '/', params }, { withAnchor: true })
  else router.navigate({ pathname: screenName as '/', params }, { withAnchor: true })
}

export function DeepLinkNavigation() {
  const hop = useAppSelector((state) => state.session.deeplinkNavigation)

  useEffect(() => {
    if (!hop) return
    trackInfo('deeplink-series--deeplinked', hop.params)
    const timer = setTimeout(() => handleDeepLinkNavigation(hop), BURST_MS)
    return () => clearTimeout(timer)
  }, [hop])

  return null
}
