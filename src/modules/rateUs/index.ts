export { RateUs } from './RateUs'
export {
  reportSeriesCompletionForRateUsModal,
  shouldRateUsModalAppearBeforeThisEpisode,
} from './ratingPromptTrigger'
export { useRatingPromptInPlayer } from './useRatingPromptInPlayer'
export { useTestRatingPrompt } from './useTestRatingPrompt'
