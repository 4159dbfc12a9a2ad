import { useState } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { getOrientation } from '@/components/window'
import { useAppSelector } from '@/state/hooks'
import { isWeb } from '@/state/platformFacts'
import { setPlayerMode } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'

/** A web page can't rotate the device, so in browsers a series opens in the orientation of the window. */
const getInitialMode = () => (isWeb && getOrientation() === 'horizontal' ? 'movie-mode' : 'vertical-shorts')

export function usePlayerMode(seriesId: number) {
  const [initialMode] = useState(getInitialMode)
  const playerMode = useAppSelector((state) => state.playlist.playerModePerSeries[seriesId] ?? initialMode)
  const togglePlayerMode = () => {
    const newMode = playerMode === 'vertical-shorts' ? 'movie-mode' : 'vertical-shorts'
    trackInfo('videoplayer-hs_orientation-mode-changed', { playerMode: newMode, seriesId })
    store.dispatch(setPlayerMode({ seriesId, playerMode: newMode }))
  }
  return { playerMode, togglePlayerMode }
}
