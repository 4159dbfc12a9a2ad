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

/** Lets other features pause and resume the current episode through the store. */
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
