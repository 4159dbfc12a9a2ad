import { router, useFocusEffect } from 'expo-router'
import { useCallback, useRef } from 'react'
import { getOrientation } from '@/components/window'
import { setAutoPlayWhenPlayerComesIntoFocus } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'
import {
  setShouldRateUsModalAppearBeforeThisEpisode,
  shouldRateUsModalAppearBeforeThisEpisode,
} from './ratingPromptTrigger'

/** The rating prompt opens after this delay, so that the viewer sees that the episode has started. */
const PROMPT_DELAY_MS = 2000

/**
 * Returns a function to call when an episode starts. That function returns true if the rating prompt will interrupt the
 * episode.
 */
export function useRatingPromptInPlayer(pauseEpisode: () => void) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  // Don't open the prompt if the viewer has left the player in the meantime.
  useFocusEffect(useCallback(() => () => clearTimeout(timer.current), []))

  return () => {
    clearTimeout(timer.current)
    if (!shouldRateUsModalAppearBeforeThisEpisode()) return false
    if (getOrientation() === 'horizontal') {
      setShouldRateUsModalAppearBeforeThisEpisode(false)
      return false
    }
    timer.current = setTimeout(() => {
      pauseEpisode()
      store.dispatch(setAutoPlayWhenPlayerComesIntoFocus(true))
      setShouldRateUsModalAppearBeforeThisEpisode(false)
      router.push({ pathname: '/rate-us', params: { source: 'playlist' } })
    }, PROMPT_DELAY_MS)
    return true
  }
}
