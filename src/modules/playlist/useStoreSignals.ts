import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect } from 'react'
import type { Reel } from '@/modules/reel'
import { useAppSelector } from '@/state/hooks'
import {
  setAutoPlayWhenPlayerComesIntoFocus,
  setEpisodePlaySignalSent,
  setSignalToPauseVideo,
} from '@/state/slices/playlistSlice'
import { store } from '@/state/store'

/**
 * Pauses and resumes the current episode when the store contains a signal. `useBackFromMovie` sends the pause signal. The
 * play signal is sent below, when the viewer returns to the player from the rating prompt.
 */
export function useStoreSignals(reel: Reel) {
  const isPauseRequested = useAppSelector((state) => state.playlist.episodePauseSignalSent)
  const isPlayRequested = useAppSelector((state) => state.playlist.episodePlaySignalSent)

  useEffect(() => {
    if (!isPauseRequested) return
    reel.getClip()?.send({ type: 'pause' })
    store.dispatch(setSignalToPauseVideo(false))
  }, [isPauseRequested, reel])

  useEffect(() => {
    if (!isPlayRequested) return
    reel.getClip()?.send({ type: 'play' })
    store.dispatch(setEpisodePlaySignalSent(false))
  }, [isPlayRequested, reel])

  useFocusEffect(
    useCallback(() => {
      if (!store.getState().playlist.autoPlayWhenPlayerComesIntoFocus) return
      store.dispatch(setEpisodePlaySignalSent(true))
      store.dispatch(setAutoPlayWhenPlayerComesIntoFocus(false))
    }, []),
  )
}
