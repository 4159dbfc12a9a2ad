import { useEffect } from 'react'
import { sanitizeParamsForLogging } from '@/analytics/sanitizeUrlForLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { useAppSelector } from '@/state/hooks'
import { type DeeplinkNavigation, setDeeplinkNavigation } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { deepLinkIntoPlaylist } from './deepLinkIntoPlaylist'
import { isHome } from './destination'
import { openDestination } from './openDestination'
import { isPlayerShown, wasLeftInPlayer } from './player'
import { replaceOnboardingWithHome } from './prepareStack'

/**
 * Several services may report the same link. Of all destinations that arrive within this time, only the last one is
 * opened.
 */
const BURST_MS = 500

/** The parameters of a link can contain credentials. */
const track = (event: string, payload: Record<string, unknown> = {}) =>
  trackInfo(event, sanitizeParamsForLogging(payload))

function handleDeepLinkNavigation(destination: DeeplinkNavigation) {
  store.dispatch(setDeeplinkNavigation())
  const { screenName, params = {} } = destination
  const { persistedLocalData, session } = store.getState()
  const shouldReplace = isPlayerShown() || wasLeftInPlayer() || params.source === 'notification'

  if (session.currentScreen?.includes('onboarding')) replaceOnboardingWithHome()

  const { seriesId, slug, episodeNumber } = params
  if (screenName.includes('playlist') && (seriesId || slug)) {
    const { screenBeforeBackgroundAppState = '' } = persistedLocalData
    track('deeplink-series--deeplinked-into-series', {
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
  track('deeplink-series--deeplinked-into-path', { screenName, params })
  openDestination(destination, shouldReplace || isHome(screenName) ? 'replace' : 'navigate')
}

/**
 * A followed link or tapped notification stores its screen in `session.deeplinkNavigation`. This component opens that
 * screen.
 */
export function DeepLinkNavigation() {
  const destination = useAppSelector((state) => state.session.deeplinkNavigation)

  useEffect(() => {
    if (!destination) return
    track('deeplink-series--deeplinked', destination.params)
    const timer = setTimeout(() => handleDeepLinkNavigation(destination), BURST_MS)
    return () => clearTimeout(timer)
  }, [destination])

  return null
}
