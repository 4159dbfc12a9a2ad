import { sanitizeUrlForLogging } from '@/analytics/sanitizeUrlForLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { handleDeeplinkUrl, readQuery } from '@/modules/deepLinks'
import { addSeriesToContinueWatching, hasUserStartedSeries, toSeriesId } from '@/modules/series'
import { store } from '@/state/store'

/**
 * Adds the link's series to "Continue Watching" instead of opening the player, if the viewer has completed onboarding
 * but not started the series. Returns true in this case.
 */
function handleDeferredDeeplink(seriesId: number) {
  if (!store.getState().onboarding.didCompleteOnboarding || hasUserStartedSeries(seriesId)) return false
  void addSeriesToContinueWatching(seriesId)
  return true
}

/** Follows a link that the viewer opened before they installed the app, such as an advertisement. */
export function openDeferredDeeplink(deeplink: string) {
  const { currentScreen } = store.getState().session
  trackInfo('adjust-deferred_deeplink-received', {
    deeplink: sanitizeUrlForLogging(deeplink),
    currentScreen,
  })
  const seriesId = toSeriesId(readQuery(deeplink)?.seriesId)
  if (seriesId && handleDeferredDeeplink(seriesId)) return
  handleDeeplinkUrl({ url: deeplink, source: 'adjust-deferred-deeplink' })
}
