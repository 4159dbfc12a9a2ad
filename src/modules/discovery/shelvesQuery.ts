import { queryKeys } from '@/client/queryKeys'
import { api, fifteenMinutes } from '@/client/serviceClient'
import type { LanguageCode } from '@/contract/languages'
import { getSafeABTestStatus } from '@/flags/getSafeABTestStatus'
import { getSafeFeatureStatus } from '@/flags/getSafeFeatureStatus'
import { refreshSeriesProgress } from '@/modules/series'
import { store } from '@/state/store'

/** Once the home screen was shown often enough, the service is asked to omit the promotional cover. */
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
  /** Onboarding uses the shelves that were prefetched at launch, before the viewer chose a genre. */
  isBeforeGenre?: boolean
}

/** Query options of the shelves. Everything that reads or prefetches them must use these to share one response. */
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
      // Done here and not where the response is shown, because that one may be stored data from an earlier launch.
      const { seriesInProgress, seriesIdsThatWereMigrated } = response.body
      if (seriesInProgress)
        void refreshSeriesProgress({ stateAtRequest, seriesInProgress, seriesIdsThatWereMigrated })
      return response
    },
    staleTime: fifteenMinutes,
  }
}

export type ShelvesResponse = Awaited<ReturnType<ReturnType<typeof shelvesQuery>['queryFn']>>
