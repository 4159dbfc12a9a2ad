import { router, useFocusEffect } from 'expo-router'
import { useCallback, useRef } from 'react'
import { getOrientation } from '@/components/window'
import { setAutoPlayWhenPlayerComesIntoFocus } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'
import {
  setShouldRateUsModalAppearBeforeThisEpisode,
  shouldRateUsModalAppearBeforeThisEpisode,
} from './ratingPromptTrigger'

/** The viewer first sees that the next episode is there. */
const EPISODE_SHOWN_FIRST = 2000

/** Gives a function that each starting episode calls: true when a prompt that is due will interrupt it. */
export function useRatingPromptInPlayer(pauseEpisode: () => void) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  // The prompt belongs to the player: it doesn't open over the screen that came next.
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
    }, EPISODE_SHOWN_FIRST)
    return true
  }
}
