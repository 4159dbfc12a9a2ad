import { useEffect, useEffectEvent } from 'react'
import { updateLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import type { LockedEpisode } from '../countdown/startCountdownTimer'

/**
 * A link can open the gate of a series that the viewer hasn't watched yet. If a countdown has started, this stores the
 * locked episode when the viewer closes the player, so that they return to its gate instead of the first episode.
 */
export function useReturnToGate(isLocked: boolean, episode: LockedEpisode) {
  const handleClose = useEffectEvent(() => {
    const { seriesId, seriesSlug, branchId, branchName, episodeId, episodeNumber } = episode
    const progress = store.getState().seriesProgress[seriesId]
    if (!isLocked || !progress?.countdownExpiresAt || progress.currentEpisodeId >= 0) return
    const position = { currentEpisodeId: episodeId, currentEpisodeNumber: episodeNumber }
    const newProgress = { ...position, seriesSlug, branchId, branchName }
    store.dispatch(updateLocalSeriesProgress({ seriesId, seriesSlug, newProgress }))
  })
  useEffect(() => () => handleClose(), [])
}
