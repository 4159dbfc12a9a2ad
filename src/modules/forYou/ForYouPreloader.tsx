import { useEffect } from 'react'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { loadMore } from './loadBatch'

/** Has the first clips ready before the viewer opens their tab. */
export function ForYouPreloader() {
  const { isVariant } = useSafeABTest('testForYouPage')
  useEffect(() => {
    if (isVariant) void loadMore()
  }, [isVariant])
  return null
}
