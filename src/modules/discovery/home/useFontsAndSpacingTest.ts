import { useEffect, useState } from 'react'
import { useSafeABTest } from '@/flags/useSafeABTest'

const LONGEST_WAIT = 3000

interface Content {
  hasContent: boolean
  /** The content was kept by an earlier run, as were its flags, if there are any: nobody waits for either. */
  isKept: boolean
}

/**
 * Lets the first drawing wait for the test, but not for ever: without an answer the test stays off. The first
 * decision holds, so that nothing jumps.
 */
export function useFontsAndSpacingTest({ hasContent, isKept }: Content) {
  const { isReady, isVariant } = useSafeABTest('testUpdateFontsAndSpacing')
  const [decision, setDecision] = useState<{ isVariant: boolean }>()

  if (!decision && (isReady || isKept)) setDecision({ isVariant })

  useEffect(() => {
    if (!hasContent || decision) return
    const timer = setTimeout(() => setDecision({ isVariant: false }), LONGEST_WAIT)
    return () => clearTimeout(timer)
  }, [hasContent, decision])

  return { isSettled: decision !== undefined, isVariant: decision?.isVariant === true }
}
