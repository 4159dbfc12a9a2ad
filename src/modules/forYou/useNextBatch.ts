import { useFocusEffect } from 'expo-router'
import { useCallback, useRef, useState } from 'react'
import { retryWhileUnreachable } from '@/client/retry'
import { useAppSelector } from '@/state/hooks'
import { loadMore } from './loadBatch'

/** Ignores further calls of `retry` during this time, because one turn of a mouse wheel causes many. */
const MIN_RETRY_INTERVAL_MS = 500

/** Loads more clips if `isNeeded`. Tries again until it succeeds or the tab loses focus. */
export function useNextBatch(isNeeded: boolean) {
  const count = useAppSelector(({ forYouFeed }) => forYouFeed.feed.length)
  const [status, setStatus] = useState<'loading' | 'failing' | 'none'>('loading')

  const lastRetry = useRef(-MIN_RETRY_INTERVAL_MS)
  const load = useCallback(async () => {
    const hasLoaded = await loadMore()
    setStatus(hasLoaded ? 'none' : 'failing')
    return hasLoaded ? 'loaded' : 'unreachable'
  }, [])
  useFocusEffect(
    // biome-ignore lint/correctness/useExhaustiveDependencies: runs again after each batch
    useCallback(() => {
      if (!isNeeded) return
      let isCancelled = false
      void retryWhileUnreachable(load, () => isCancelled)
      return () => {
        isCancelled = true
      }
    }, [isNeeded, count, load]),
  )
  return {
    status,
    /** Call when the viewer tries to swipe to the next clip, or taps the error. */
    retry() {
      const now = performance.now()
      if (!isNeeded || now - lastRetry.current < MIN_RETRY_INTERVAL_MS) return
      lastRetry.current = now
      setStatus('loading')
      void load()
    },
  }
}
