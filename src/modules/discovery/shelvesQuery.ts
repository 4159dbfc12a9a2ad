import { queryKeys } from '@/client/queryKeys'
import { api, fifteenMinutes } from '@/client/serviceClient'
import type { LanguageCode } from '@/contract/languages'
import { getSafeABTestStatus } from '@/flags/getSafeABTestStatus'
import { getSafeFeatureStatus } from '@/flags/getSafeFeatureStatus'
import { refreshSeriesProgress } from '@/modules/series'
import { store } from '@/state/store'

/** From the threshold's display of the home screen on, the service is asked to leave the promotion's cover out. */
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
  /** The first run reads what the start has fetched ahead, before there was a genre. */
  isBeforeGenre?: boolean
}

/** Key and call of the shelves, the same for all who read or prefetch them: only so do they share one answer. */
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
      const answer = await api.v4.discovery.shelves.queryOrFail({ query })
      // Here, and not where the answer is shown: that may be one from an earlier run.
      const { seriesInProgress, seriesIdsThatWereMigrated } = answer.body
      if (seriesInProgress)
        void refreshSeriesProgress({ stateAtRequest, seriesInProgress, seriesIdsThatWereMigrated })
      return answer
    },
    staleTime: fifteenMinutes,
  }
}

export type ShelvesAnswer = Awaited<ReturnType<ReturnType<typeof shelvesQuery>['queryFn']>>
