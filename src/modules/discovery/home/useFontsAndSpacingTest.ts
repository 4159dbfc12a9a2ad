import { useEffect, useState } from 'react'
import { useSafeABTest } from '@/flags/useSafeABTest'

const LONGEST_WAIT = 3000

/** Lets the first drawing wait for the test, but not for ever: without an answer the test stays off. */
export function useFontsAndSpacingTest({ hasContent }: { hasContent: boolean }) {
  const { isReady, isVariant } = useSafeABTest('testUpdateFontsAndSpacing')
  const [isGivenUp, setIsGivenUp] = useState(false)

  useEffect(() => {
    if (!hasContent || isReady) return
    const timer = setTimeout(() => setIsGivenUp(true), LONGEST_WAIT)
    return () => clearTimeout(timer)
  }, [hasContent, isReady])

  return { isSettled: isReady || isGivenUp, isVariant: isVariant && !isGivenUp }
}
