import { queryKeys } from '@/client/queryKeys'
import { api, fifteenMinutes } from '@/client/serviceClient'
import type { LanguageCode } from '@/contract/languages'
import { getSafeABTestStatus } from '@/flags/getSafeABTestStatus'
import { getSafeFeatureStatus } from '@/flags/getSafeFeatureStatus'
import { refreshSeriesProgress } from '@/modules/series'
import { store } from '@/state/store'

/**
 * Returns the variant of the A/B test `testPromoCover` that the service should use, or undefined to let the service
 * choose. Once the home screen was shown often enough, "control" replaces a variant that hides the promotional cover.
 */
export function resolveTestPromoCoverVariant(discoveryShownCount = 0) {
  const { isOverridden, variantName } = getSafeFeatureStatus('testPromoCover')
  if (isOverridden) return variantName
  const { hidePromoCover, threshold } = getSafeABTestStatus('testPromoCover').payload ?? {}
  const isDue = hidePromoCover && threshold && discoveryShownCount >= threshold
  return isDue ? 'control' : undefined
}

export function resolveRecommendationsOverride() {
  const { isOverridden, variantName } = getSafeFeatureStatus('testMorvelaTVRecommendations')
  return isOverridden ? variantName : undefined
}

interface ShelvesRequest {
  userId: string
  language: LanguageCode
  /**
   * True to ignore the genre that the viewer has chosen. Onboarding uses this to get the shelves that were prefetched
   * at launch, before the choice.
   */
  isBeforeGenre?: boolean
}

/**
 * Returns the query options for the shelves. Use them wherever shelves are read or prefetched, so that all of them
 * share one response.
 */
export function shelvesQuery({ userId, language, isBeforeGenre = false }: ShelvesRequest) {
  const { persistedLocalData, onboarding } = store.getState()
  const { discoveryShownCount } = persistedLocalData
  const genreSelected = isBeforeGenre ? undefined : onboarding.genreSelected
  const overrideTestMorvelaTVRecommendations = resolveRecommendationsOverride()
  const overrideTestPromoCover = resolveTestPromoCoverVariant(discoveryShownCount)
  const query = {
    language,
    overrideTestMorvelaTVRecommendations,
    overrideTestPromoCover,
    genreSelected,
  }
  return {
    queryKey: queryKeys.shelves.all({
      userId,
      language,
      testMorvelaTVRecommendationsOverrideValue: overrideTestMorvelaTVRecommendations ?? '',
      testPromoCoverOverrideValue: overrideTestPromoCover ?? '',
      genreSelected,
    }).queryKey,
    async queryFn() {
      const stateAtRequest = store.getState()
      const response = await api.v4.discovery.shelves.queryOrFail({ query })
      // Update the progress here, where the response is new. The progress in cached shelves may be outdated.
      const { seriesInProgress, seriesIdsThatWereMigrated } = response.body
      if (seriesInProgress)
        void refreshSeriesProgress({ stateAtRequest, seriesInProgress, seriesIdsThatWereMigrated })
      return response
    },
    staleTime: fifteenMinutes,
  }
}

export type ShelvesResponse = Awaited<ReturnType<ReturnType<typeof shelvesQuery>['queryFn']>>
