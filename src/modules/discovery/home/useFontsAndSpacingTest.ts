import { useEffect, useState } from 'react'
import { useSafeABTest } from '@/flags/useSafeABTest'

const FLAG_TIMEOUT_MS = 3000

interface Content {
  hasContent: boolean
  /**
   * True if the content was stored by an earlier launch. That launch has stored the flags as well, so there is no need
   * to wait for the flag service.
   */
  isStored: boolean
}

/** Decides only once which variant of the A/B test the home screen uses, because a change would shift the layout. */
export function useFontsAndSpacingTest({ hasContent, isStored }: Content) {
  const { isReady, isVariant } = useSafeABTest('testUpdateFontsAndSpacing')
  const [decision, setDecision] = useState<{ isVariant: boolean }>()

  if (!decision && (isReady || isStored)) setDecision({ isVariant })

  // Turn the test off if the flag service doesn't respond in time.
  useEffect(() => {
    if (!hasContent || decision) return
    const timer = setTimeout(() => setDecision({ isVariant: false }), FLAG_TIMEOUT_MS)
    return () => clearTimeout(timer)
  }, [hasContent, decision])

  return { isSettled: decision !== undefined, isVariant: decision?.isVariant === true }
}
