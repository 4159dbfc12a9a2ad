import { router } from 'expo-router'
import { trackInfo } from '@/analytics/trackInfo'
import type { LanguageCode } from '@/contract/languages'
import type { DiscoverySeries } from '@/contract/records/series'
import { openPlayer } from '@/modules/series'
import { insertHomeEntry } from '@/platform/links/browserHistory'
import { ONBOARDING_SERIES_SOURCE } from '@/state/appConstants'
import { setSummaryData } from '@/state/slices/summarySlice'
import { store } from '@/state/store'
import { finalizeOnboarding } from '../finalizeOnboarding'

interface Result {
  series?: DiscoverySeries
  genreSelected?: string
  language: LanguageCode
  shouldShowSummary: boolean
}

/**
 * Finishes onboarding, and opens the player or the summary of the chosen series. Without a series it opens the tabs.
 */
export function handOff({ series, genreSelected, language, shouldShowSummary }: Result) {
  void store.dispatch(finalizeOnboarding())
  if (!series) {
    trackInfo('onboading_loading_screen-loaded_slug-404', { slug: null, genreSelected, language })
    router.replace('/(tabs)')
    return
  }
  const { id: seriesId, slug, title, summary, episodesCount, coverUrl } = series
  if (!shouldShowSummary) {
    insertHomeEntry()
    openPlayer(series, ONBOARDING_SERIES_SOURCE, { shouldReplace: true })
    return
  }
  trackInfo('onboading_loading_screen-loaded', { slug, genreSelected, language })
  store.dispatch(setSummaryData({ seriesId, data: { slug, title, summary, episodesCount, coverUrl } }))
  router.replace({ pathname: '/(tabs)', params: { redirectAfterRenderToSeriesId: seriesId } })
}
