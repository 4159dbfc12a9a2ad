import { useState } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { getOrientation } from '@/components/window'
import { useAppDispatch, useAppSelector } from '@/state/hooks'
import { isWeb } from '@/state/platformFacts'
import { setPlayerMode } from '@/state/slices/playlistSlice'

/** A page can't turn its window: there a series opens as the window stands. */
const getFirstMode = () => (isWeb && getOrientation() === 'horizontal' ? 'movie-mode' : 'vertical-shorts')

export function usePlayerMode(seriesId: number) {
  const dispatch = useAppDispatch()
  const [firstMode] = useState(getFirstMode)
  const playerMode = useAppSelector((state) => state.playlist.playerModePerSeries[seriesId] ?? firstMode)
  const togglePlayerMode = () => {
    const newMode = playerMode === 'vertical-shorts' ? 'movie-mode' : 'vertical-shorts'
    trackInfo('videoplayer-hs_orientation-mode-changed', { playerMode: newMode, seriesId })
    dispatch(setPlayerMode({ seriesId, playerMode: newMode }))
  }
  return { playerMode, togglePlayerMode }
}
