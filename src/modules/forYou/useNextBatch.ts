import { useFocusEffect } from 'expo-router'
import { useCallback, useRef, useState } from 'react'
import { useAppSelector } from '@/state/hooks'
import { loadMore } from './loadBatch'

/** A single turn of a mouse wheel calls `retry` many times. */
const MIN_RETRY_INTERVAL_MS = 500

/** Loads more clips while they are needed, and tries again when the tab gains focus or the connection returns. */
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
    /** Call when the viewer asks for more clips. */
    retry() {
      const now = performance.now()
      if (!isNeeded || now - lastRetry.current < MIN_RETRY_INTERVAL_MS) return
      lastRetry.current = now
      setStatus('loading')
      void load()
    },
  }
}
