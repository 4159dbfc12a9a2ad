import { useEffect, useState } from 'react'
import { syncProgress } from '@/modules/series'
import { useAppSelector, useUser } from '@/state/hooks'

const MAX_PLAYER_DELAY_MS = 1000

/**
 * Requests the viewer's progress whenever they may have watched on another device. Returns true while the player should
 * wait for the response. After a later response, the player reopens at the new episode.
 */
export function useProgressRequest(seriesId: number) {
  const { userId } = useUser()
  const isOnline = useAppSelector(({ network }) => network.isInternetReachable !== false)
  const progressStatus = useAppSelector(({ session }) => session.progressStatus)
  const progressRound = useAppSelector(({ session }) => session.progressRound)
  const [hasTimedOut, setHasTimedOut] = useState(false)

  // biome-ignore lint/correctness/useExhaustiveDependencies: each round needs its own request
  useEffect(() => {
    if (progressStatus === 'current' || !seriesId || !userId) return
    const timer = setTimeout(() => setHasTimedOut(true), MAX_PLAYER_DELAY_MS)
    void syncProgress()
    return () => clearTimeout(timer)
  }, [progressStatus, progressRound, seriesId, userId])

  return progressStatus === 'unknown' && isOnline && !hasTimedOut
}
