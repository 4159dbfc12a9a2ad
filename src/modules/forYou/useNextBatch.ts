import { useFocusEffect } from 'expo-router'
import { useCallback, useRef, useState } from 'react'
import { useAppSelector } from '@/state/hooks'
import { loadMore } from './loadBatch'

/** In ms: a wheel asks many times in one turn. */
const RETRY_PAUSE = 500

/** Loads more as long as it is needed: at once, after a batch that wasn't enough, and when tab or line come back. */
export function useNextBatch(isNeeded: boolean) {
  const count = useAppSelector(({ forYouFeed }) => forYouFeed.feed.length)
  const isConnected = useAppSelector(({ network }) => network.isConnected)
  const [status, setStatus] = useState<'loading' | 'failing' | 'none'>('loading')

  const lastRetry = useRef(-RETRY_PAUSE)
  const load = useCallback(async () => {
    setStatus((await loadMore()) ? 'none' : 'failing')
  }, [])
  useFocusEffect(
    // biome-ignore lint/correctness/useExhaustiveDependencies: for each length, and each change of the line
    useCallback(() => {
      if (isNeeded) void load()
    }, [isNeeded, count, isConnected, load]),
  )
  return {
    status,
    /** For viewers who ask for more. */
    retry() {
      const now = performance.now()
      if (!isNeeded || now - lastRetry.current < RETRY_PAUSE) return
      lastRetry.current = now
      setStatus('loading')
      void load()
    },
  }
}
