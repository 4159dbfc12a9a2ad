import { setShouldShowBeforeNextEpisode } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'

const MONTH_MS = 30 * 24 * 60 * 60 * 1000

const getInfo = () => store.getState().persistedLocalData.rateUsModalInfo

/** Viewers who answered "Yes" are never asked again. Others are asked again after a month. */
function mayAsk() {
  const { responseReceived, lastShownTimestamp } = getInfo()
  return !responseReceived && (!lastShownTimestamp || Date.now() - lastShownTimestamp >= MONTH_MS)
}

export function reportSeriesCompletionForRateUsModal(showAfterSeriesCompletion: boolean) {
  if (showAfterSeriesCompletion && mayAsk()) setShouldRateUsModalAppearBeforeThisEpisode(true)
}

export const shouldRateUsModalAppearBeforeThisEpisode = () => getInfo().shouldShowBeforeNextEpisode

export function setShouldRateUsModalAppearBeforeThisEpisode(shouldShowBeforeNextEpisode: boolean) {
  store.dispatch(setShouldShowBeforeNextEpisode({ shouldShowBeforeNextEpisode }))
}
