import { setShouldShowBeforeNextEpisode } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'

const MONTH = 30 * 24 * 60 * 60 * 1000

const getInfo = () => store.getState().persistedLocalData.rateUsModalInfo

/** Whoever has answered "Yes" is never asked again, everybody else a month later at the earliest. */
function mayAsk() {
  const { responseReceived, lastShownTimestamp } = getInfo()
  return !responseReceived && (!lastShownTimestamp || Date.now() - lastShownTimestamp >= MONTH)
}

export function reportSeriesCompletionForRateUsModal(showAfterSeriesCompletion: boolean) {
  if (showAfterSeriesCompletion && mayAsk()) setShouldRateUsModalAppearBeforeThisEpisode(true)
}

export const shouldRateUsModalAppearBeforeThisEpisode = () => getInfo().shouldShowBeforeNextEpisode

export function setShouldRateUsModalAppearBeforeThisEpisode(shouldShowBeforeNextEpisode: boolean) {
  store.dispatch(setShouldShowBeforeNextEpisode({ shouldShowBeforeNextEpisode }))
}
