import { useEffect, useState } from 'react'
import { useSafeABTest } from '@/flags/useSafeABTest'

const FLAG_TIMEOUT_MS = 3000

interface Content {
  hasContent: boolean
  /** The content was stored by an earlier launch, together with the flags, so there is nothing to wait for. */
  isStored: boolean
}

/**
 * Waits for the variant of the test before the first render. After a timeout the test stays off. The first decision is
 * final, so that the layout never shifts.
 */
export function useFontsAndSpacingTest({ hasContent, isStored }: Content) {
  const { isReady, isVariant } = useSafeABTest('testUpdateFontsAndSpacing')
  const [decision, setDecision] = useState<{ isVariant: boolean }>()

  if (!decision && (isReady || isStored)) setDecision({ isVariant })

  useEffect(() => {
    if (!hasContent || decision) return
    const timer = setTimeout(() => setDecision({ isVariant: false }), FLAG_TIMEOUT_MS)
    return () => clearTimeout(timer)
  }, [hasContent, decision])

  return { isSettled: decision !== undefined, isVariant: decision?.isVariant === true }
}
