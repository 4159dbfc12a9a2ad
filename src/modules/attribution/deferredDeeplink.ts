import { sanitizeUrlForLogging } from '@/analytics/sanitizeUrlForLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { handleDeeplinkUrl, readQuery } from '@/modules/deepLinks'
import { addSeriesToContinueWatching, hasUserStartedSeries, toSeriesId } from '@/modules/series'
import { store } from '@/state/store'

/** Whoever is at home in the app finds the series there instead of being led away. */
function handleDeferredDeeplink(seriesId: number) {
  if (!store.getState().onboarding.didCompleteOnboarding || hasUserStartedSeries(seriesId)) return false
  void addSeriesToContinueWatching(seriesId)
  return true
}

/** For a link that the viewer had followed before the app was installed. */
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
