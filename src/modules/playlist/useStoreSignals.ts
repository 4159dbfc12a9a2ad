import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect } from 'react'
import { type Reel, useIsUnderModal } from '@/modules/reel'
import { useAppSelector } from '@/state/hooks'
import {
  setAutoPlayWhenPlayerComesIntoFocus,
  setEpisodePlaySignalSent,
  setSignalToPauseVideo,
} from '@/state/slices/playlistSlice'
import { store } from '@/state/store'

/** Screens over the player stop the episode in view, and may ask for it to go on afterwards. */
export function useStoreSignals(reel: Reel) {
  const isPauseAsked = useAppSelector((state) => state.playlist.episodePauseSignalSent)
  const isPlayAsked = useAppSelector((state) => state.playlist.episodePlaySignalSent)

  useEffect(() => {
    if (!isPauseAsked) return
    reel.getClip()?.send({ type: 'pause' })
    store.dispatch(setSignalToPauseVideo(false))
  }, [isPauseAsked, reel])

  useEffect(() => {
    if (!isPlayAsked) return
    reel.getClip()?.send({ type: 'play' })
    store.dispatch(setEpisodePlaySignalSent(false))
  }, [isPlayAsked, reel])

  // A message or a prompt comes by itself, so the episode goes on by itself when that has gone.
  const isUnderModal = useIsUnderModal()
  useEffect(() => {
    if (!isUnderModal) return
    const wasPaused = reel.getClip()?.get().isPaused
    reel.setCovered(true, 'modal')
    return () => {
      reel.setCovered(false, 'modal')
      if (!wasPaused) reel.getClip()?.send({ type: 'play' })
    }
  }, [isUnderModal, reel])

  useFocusEffect(
    useCallback(() => {
      reel.setCovered(false)
      if (store.getState().playlist.autoPlayWhenPlayerComesIntoFocus) {
        store.dispatch(setEpisodePlaySignalSent(true))
        store.dispatch(setAutoPlayWhenPlayerComesIntoFocus(false))
      }
      // At once: the covered screen is frozen and would not hear a signal.
      return () => reel.setCovered(true)
    }, [reel]),
  )
}
