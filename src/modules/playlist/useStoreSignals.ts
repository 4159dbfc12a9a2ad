import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect } from 'react'
import { useAppDispatch, useAppSelector } from '@/state/hooks'
import {
  setAutoPlayWhenPlayerComesIntoFocus,
  setEpisodePlaySignalSent,
  setSignalToPauseVideo,
} from '@/state/slices/playlistSlice'
import { store } from '@/state/store'
import type { VideoPlayerHandle } from './playerEvents'

/** Screens over the player stop the episode in view, and may ask for it to go on afterwards. */
export function useStoreSignals(getPlayerInView: () => VideoPlayerHandle | undefined) {
  const dispatch = useAppDispatch()
  const isPauseAsked = useAppSelector((state) => state.playlist.episodePauseSignalSent)
  const isPlayAsked = useAppSelector((state) => state.playlist.episodePlaySignalSent)

  useEffect(() => {
    if (!isPauseAsked) return
    getPlayerInView()?.pause()
    dispatch(setSignalToPauseVideo(false))
  }, [isPauseAsked, getPlayerInView, dispatch])

  useEffect(() => {
    if (!isPlayAsked) return
    getPlayerInView()?.play()
    dispatch(setEpisodePlaySignalSent(false))
  }, [isPlayAsked, getPlayerInView, dispatch])

  useFocusEffect(
    useCallback(() => {
      if (store.getState().playlist.autoPlayWhenPlayerComesIntoFocus) {
        dispatch(setEpisodePlaySignalSent(true))
        dispatch(setAutoPlayWhenPlayerComesIntoFocus(false))
      }
      // At once: the covered screen is frozen and would not hear a signal.
      return () => getPlayerInView()?.pause()
    }, [getPlayerInView, dispatch]),
  )
}
