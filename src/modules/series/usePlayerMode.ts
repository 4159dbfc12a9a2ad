import { trackInfo } from '@/analytics/trackInfo'
import { useAppDispatch, useAppSelector } from '@/state/hooks'
import { setPlayerMode } from '@/state/slices/playlistSlice'

export function usePlayerMode(seriesId: number) {
  const dispatch = useAppDispatch()
  const playerMode = useAppSelector(
    (state) => state.playlist.playerModePerSeries[seriesId] ?? 'vertical-shorts',
  )
  const togglePlayerMode = () => {
    const newMode = playerMode === 'vertical-shorts' ? 'movie-mode' : 'vertical-shorts'
    trackInfo('videoplayer-hs_orientation-mode-changed', { playerMode: newMode, seriesId })
    dispatch(setPlayerMode({ seriesId, playerMode: newMode }))
  }
  return { playerMode, togglePlayerMode }
}
