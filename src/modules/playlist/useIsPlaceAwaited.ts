import { useEffect, useState } from 'react'
import { askForProgress } from '@/modules/series'
import { useAppSelector, useUser } from '@/state/hooks'

const MAX_WAIT_MS = 1000

/**
 * Asks the service for the viewer's progress whenever they may have watched on another device. True while the player is
 * to wait for the response: one that arrives later moves the viewer.
 */
export function useIsPlaceAwaited(seriesId: number) {
  const { userId } = useUser()
  const isOnline = useAppSelector(({ network }) => network.isInternetReachable !== false)
  const progressStatus = useAppSelector(({ session }) => session.progressStatus)
  const progressRound = useAppSelector(({ session }) => session.progressRound)
  const [isWaitOver, setIsWaitOver] = useState(false)

  // biome-ignore lint/correctness/useExhaustiveDependencies: each round needs a request of its own
  useEffect(() => {
    if (progressStatus === 'current' || !seriesId || !userId) return
    const timer = setTimeout(() => setIsWaitOver(true), MAX_WAIT_MS)
    const stopAsking = askForProgress()
    return () => {
      clearTimeout(timer)
      stopAsking()
    }
  }, [progressStatus, progressRound, seriesId, userId])

  return progressStatus === 'unknown' && isOnline && !isWaitOver
}
