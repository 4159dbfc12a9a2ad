import { useEffect, useState } from 'react'
import { askForProgress } from '@/modules/series'
import { useAppSelector, useUser } from '@/state/hooks'

/** In ms. */
const LONGEST_WAIT = 1000

/**
 * The viewer may have been elsewhere: the service is heard first, but nobody waits long for that. Who has begun
 * without it is led to their place when it is told.
 */
export function useIsPlaceAwaited(seriesId: number) {
  const { userId } = useUser()
  const hasLine = useAppSelector(({ network }) => network.isInternetReachable !== false)
  const isTold = useAppSelector(({ session }) => session.isProgressTold)
  const round = useAppSelector(({ session }) => session.progressRound)
  const [isWaitOver, setIsWaitOver] = useState(false)

  // biome-ignore lint/correctness/useExhaustiveDependencies: each round is asked for anew
  useEffect(() => {
    if (isTold || !seriesId || !userId) return
    const timer = setTimeout(() => setIsWaitOver(true), LONGEST_WAIT)
    const stopAsking = askForProgress()
    return () => {
      clearTimeout(timer)
      stopAsking()
    }
  }, [isTold, round, seriesId, userId])

  return !isTold && hasLine && !isWaitOver
}
