import { useEffect, useState } from 'react'
import { getOrientation } from '@/components/window'
import { useSafeABTest } from '@/flags/useSafeABTest'

const FLAGS_TIMEOUT_MS = 1000

/**
 * In a landscape window, a flag decides whether the series opens in movie mode. Wait for a new viewer's flags, or the
 * player would first load the portrait clip.
 */
export function useIsMovieModePending(hasMovie: boolean) {
  const { isReady } = useSafeABTest('testHorizontal')
  const [hasTimedOut, setHasTimedOut] = useState(false)
  const isPending = hasMovie && !isReady && !hasTimedOut && getOrientation() === 'horizontal'
  useEffect(() => {
    if (!isPending) return
    const timer = setTimeout(() => setHasTimedOut(true), FLAGS_TIMEOUT_MS)
    return () => clearTimeout(timer)
  }, [isPending])
  return isPending
}
