import { useEffect, useState } from 'react'
import { getOrientation } from '@/components/window'
import { useSafeABTest } from '@/flags/useSafeABTest'

const LONGEST_WAIT = 1000

/** A newcomer's flags tell whether a wide window shows the movie: an upright clip would have to give way to it. */
export function useIsShapeAwaited(hasMovie: boolean) {
  const { isReady } = useSafeABTest('testHorizontal')
  const [isWaitOver, setIsWaitOver] = useState(false)
  const isAwaited = hasMovie && !isReady && !isWaitOver && getOrientation() === 'horizontal'
  useEffect(() => {
    if (!isAwaited) return
    const timer = setTimeout(() => setIsWaitOver(true), LONGEST_WAIT)
    return () => clearTimeout(timer)
  }, [isAwaited])
  return isAwaited
}
