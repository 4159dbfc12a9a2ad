import { createSelector } from '@reduxjs/toolkit'
import { fifteenMinutes } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import type { LanguageCode } from '@/contract/languages'
import { getSafeABTestStatus } from '@/flags/getSafeABTestStatus'
import { getSafeFeatureStatus } from '@/flags/getSafeFeatureStatus'
import { refreshSeriesProgress } from '@/modules/series'
import { selectDiscoveryShownCount } from '@/state/slices/persistedLocalDataSlice'
import { type RootState, store } from '@/state/store'

/** Returns the variant of the A/B test that the service should use, or undefined to let the service choose. */
export function resolveTestPromoCoverVariant(discoveryShownCount = 0) {
  const { isOverridden, variantName } = getSafeFeatureStatus('testPromoCover')
  if (isOverridden) return variantName
  const { hidePromoCover, threshold } = getSafeABTestStatus('testPromoCover').payload ?? {}
  // A variant can hide the promotional cover until the home screen was shown often enough.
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
  /** The genre that the viewer has chosen during onboarding. */
  genreSelected: string | undefined
  /** How often the home screen was shown. */
  discoveryShownCount: number
}

/** Returns the part of a request for shelves that is in the store. */
export const selectShelvesRequest = createSelector(
  (state: RootState) => state.onboarding.genreSelected,
  selectDiscoveryShownCount,
  (genreSelected, discoveryShownCount) => ({ genreSelected, discoveryShownCount }),
)

/**
 * Returns the query options for the shelves. Use them wherever shelves are read or prefetched, so that all of them
 * share one response.
 */
export function shelvesQuery({ userId, language, genreSelected, discoveryShownCount }: ShelvesRequest) {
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
