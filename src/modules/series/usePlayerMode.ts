import { useState } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { getOrientation } from '@/components/window'
import { useAppSelector } from '@/state/hooks'
import { isWeb } from '@/state/platformFacts'
import { setPlayerMode } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'

/** A page can't turn its window: there a series opens as the window stands. */
const getFirstMode = () => (isWeb && getOrientation() === 'horizontal' ? 'movie-mode' : 'vertical-shorts')

export function usePlayerMode(seriesId: number) {
  const [firstMode] = useState(getFirstMode)
  const playerMode = useAppSelector((state) => state.playlist.playerModePerSeries[seriesId] ?? firstMode)
  const togglePlayerMode = () => {
    const newMode = playerMode === 'vertical-shorts' ? 'movie-mode' : 'vertical-shorts'
    trackInfo('videoplayer-hs_orientation-mode-changed', { playerMode: newMode, seriesId })
    store.dispatch(setPlayerMode({ seriesId, playerMode: newMode }))
  }
  return { playerMode, togglePlayerMode }
}
