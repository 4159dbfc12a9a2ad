import { useSafeABTest } from '@/flags/useSafeABTest'

export function useTestRatingPrompt() {
  const { payload } = useSafeABTest('testRatingPrompt')
  return {
    payload,
    isEnabled: payload?.enableAppRatingPrompt ?? false,
    showAfterSeriesCompletion: payload?.showAfterSeriesCompletion ?? false,
  }
}
