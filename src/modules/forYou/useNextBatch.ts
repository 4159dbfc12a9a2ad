import { useFocusEffect } from 'expo-router'
import { useCallback, useRef, useState } from 'react'
import { useAppSelector } from '@/state/hooks'
import { loadMore } from './loadBatch'

/** Ignores further calls of `retry` during this time, because one turn of a mouse wheel causes many. */
const MIN_RETRY_INTERVAL_MS = 500

/** Loads more clips if `isNeeded`. Tries again when the tab gains focus or the connection returns. */
export function useNextBatch(isNeeded: boolean) {
  const count = useAppSelector(({ forYouFeed }) => forYouFeed.feed.length)
  const isConnected = useAppSelector(({ network }) => network.isConnected)
  const [status, setStatus] = useState<'loading' | 'failing' | 'none'>('loading')

  const lastRetry = useRef(-MIN_RETRY_INTERVAL_MS)
  const load = useCallback(async () => {
    setStatus((await loadMore()) ? 'none' : 'failing')
  }, [])
  useFocusEffect(
    // biome-ignore lint/correctness/useExhaustiveDependencies: runs again after each batch and each change of the connection
    useCallback(() => {
      if (isNeeded) void load()
    }, [isNeeded, count, isConnected, load]),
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
