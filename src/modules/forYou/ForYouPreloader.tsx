import { useEffect } from 'react'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useAppSelector } from '@/state/hooks'
import { loadMore } from './loadBatch'

/** Has the first clips ready before the viewer opens their tab, also anew for another viewer or language. */
export function ForYouPreloader() {
  const { isVariant } = useSafeABTest('testForYouPage')
  const isEmpty = useAppSelector(({ forYouFeed }) => forYouFeed.feed.length === 0)
  useEffect(() => {
    if (isVariant && isEmpty) void loadMore()
  }, [isVariant, isEmpty])
  return null
}
