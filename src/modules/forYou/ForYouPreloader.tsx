import { useEffect } from 'react'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useAppSelector } from '@/state/hooks'
import { loadMore } from './loadBatch'

/** Loads the For You feed before the viewer opens its tab, and again after a change of account or language. */
export function ForYouPreloader() {
  const { isVariant } = useSafeABTest('testForYouPage')
  const isEmpty = useAppSelector(({ forYouFeed }) => forYouFeed.feed.length === 0)
  useEffect(() => {
    if (isVariant && isEmpty) void loadMore()
  }, [isVariant, isEmpty])
  return null
}
