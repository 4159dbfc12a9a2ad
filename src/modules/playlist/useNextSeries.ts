import { router, useNavigation } from 'expo-router'
import { getOrientation } from '@/components/window'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { getRecommendationsForSeries } from '@/modules/discovery'
import {
  reportSeriesCompletionForRateUsModal,
  shouldRateUsModalAppearBeforeThisEpisode,
  useTestRatingPrompt,
} from '@/modules/rateUs'
import { alert } from '@/platform/ui/dialogs'
import { TIME_FOR_NEXT_SERIES } from '@/state/appConstants'
import { i18n } from '@/texts/i18n'

/** Returns a function that recommends another series after the last episode. */
export function useNextSeries(seriesId: number, onBack: () => void) {
  const language = useCurrentLanguage()
  const navigation = useNavigation()
  const { showAfterSeriesCompletion } = useTestRatingPrompt()

  return async () => {
    reportSeriesCompletionForRateUsModal(showAfterSeriesCompletion)
    // If the request fails, the last episode stays on screen.
    const recommendations = await getRecommendationsForSeries(seriesId, language).catch(() => undefined)
    if (!recommendations || !navigation.isFocused()) return

    const [next] = recommendations
    if (!next) {
      const button = { text: i18n.t('ui:ok'), onPress: onBack }
      alert(i18n.t('playlist:you_finished_this_series'), i18n.t('playlist:find_your_next_show_now'), [button])
      return
    }
    const nextSeriesId = String(next.seriesId)
    const countdown = String(TIME_FOR_NEXT_SERIES)
    if (getOrientation() === 'vertical' && shouldRateUsModalAppearBeforeThisEpisode()) {
      router.push({
        pathname: '/rate-us',
        params: {
          source: 'series-completion',
          nextRecommendationSeriesId: nextSeriesId,
          nextRecommendationCountdown: countdown,
        },
      })
    } else {
      router.push({
        pathname: '/recommendation',
        params: { doubleBackOnClose: 'yes', seriesId: nextSeriesId, countdown },
      })
    }
  }
}
