import { router, useLocalSearchParams } from 'expo-router'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { Keyboard, Platform } from 'react-native'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { BottomSheet } from '@/components/BottomSheet'
import { Box } from '@/components/Box'
import { closeScreen } from '@/components/closeScreen'
import { colors } from '@/components/colors'
import { ModalWrapper } from '@/components/ModalWrapper'
import { useOnBack } from '@/components/useOnBack'
import { requestStoreReview } from '@/platform/device/storeReview'
import { isIos } from '@/state/platformFacts'
import {
  clearOldShowHistory,
  rateUsModalResponseReceived,
  recordRateUsModalShown,
} from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'
import { FeedbackForm } from './FeedbackForm'
import { RatingQuestion } from './RatingQuestion'
import { setShouldRateUsModalAppearBeforeThisEpisode } from './ratingPromptTrigger'
import { useKeyboardLift } from './useKeyboardLift'
import { useTestRatingPrompt } from './useTestRatingPrompt'

/** The recommendation of the next series opens after this delay, so that the rating prompt can slide out first. */
const RECOMMENDATION_DELAY_MS = 300

/** Asks viewers who like the app for a rating, and others for feedback. */
export function RateUs() {
  const params = useLocalSearchParams<{
    source?: string
    nextRecommendationSeriesId?: string
    nextRecommendationCountdown?: string
  }>()
  const { source, nextRecommendationSeriesId: seriesId, nextRecommendationCountdown: countdown } = params
  const { isEnabled } = useTestRatingPrompt()
  const keyboard = useKeyboardLift()
  const [isFeedbackAsked, setIsFeedbackAsked] = useState(false)
  const isAnswered = useRef(false)
  /** True once the prompt was closed, or replaced by a deep link. */
  const isClosed = useRef(false)

  const track = (event: string, payload?: object) => {
    const { shownCount } = store.getState().persistedLocalData.rateUsModalInfo
    trackInfo(event, { ...payload, shownCount, source })
  }

  useOnBack(() => finish())
  const open = useEffectEvent(() => {
    store.dispatch(recordRateUsModalShown())
    store.dispatch(clearOldShowHistory())
    track('rate_us-shown')
    setShouldRateUsModalAppearBeforeThisEpisode(false)
  })
  useEffect(() => {
    open()
    return () => {
      isClosed.current = true
    }
  }, [])

  function finish() {
    if (isClosed.current) return
    isClosed.current = true
    if (!isAnswered.current) track('rate_us-dismissed')
    if (!seriesId || !countdown) return
    const recommendation = { doubleBackOnClose: 'yes', seriesId, countdown }
    setTimeout(
      () => router.push({ pathname: '/recommendation', params: recommendation }),
      RECOMMENDATION_DELAY_MS,
    )
  }

  function close() {
    if (isClosed.current) return
    finish()
    closeScreen()
  }

  async function answerYes() {
    if (isAnswered.current) return
    isAnswered.current = true
    store.dispatch(rateUsModalResponseReceived())
    track('rate_us-pressed_yes')
    try {
      if (await requestStoreReview()) track('rate_us-native_rate_modal-shown')
      else track('rate_us-native_rate_modal-not_available', { platform: Platform.OS })
    } catch (error) {
      sendErrorToSentry({ name: 'RateUsError', error })
    }
    close()
  }

  function submit(feedback: string) {
    isAnswered.current = true
    track('rate_us-feedback', { feedback })
    Keyboard.dismiss()
    close()
  }

  const question = (
    <RatingQuestion
      isEnabled={isEnabled}
      onYes={answerYes}
      onNo={() => {
        track('rate_us-pressed_no')
        setIsFeedbackAsked(true)
      }}
    />
  )
  if (isIos && isEnabled && !isFeedbackAsked) {
    return (
      <ModalWrapper centered backgroundColor="rgba(0,0,0,0.6)" onClose={close}>
        <Box margin={16} padding={16} borderRadius={16} backgroundColor={colors.dark.background}>
          {question}
        </Box>
      </ModalWrapper>
    )
  }
  return (
    <BottomSheet
      additionalBottomPadding={keyboard.lift}
      // While the keyboard is shown, a press outside the sheet only hides the keyboard.
      beforeClose={() => {
        if (keyboard.isShown) Keyboard.dismiss()
        return keyboard.isShown
      }}
      afterClose={close}
    >
      {isFeedbackAsked ? <FeedbackForm onSubmit={submit} /> : question}
    </BottomSheet>
  )
}
