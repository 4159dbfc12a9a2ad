import { useFocusEffect } from 'expo-router'
import { useCallback, useState } from 'react'
import { useAppSelector } from '@/state/hooks'
import { loadMore } from './loadBatch'

/** Loads more as long as it is needed: at once, after a batch that wasn't enough, and when tab or line come back. */
export function useNextBatch(isNeeded: boolean) {
  const count = useAppSelector(({ forYouFeed }) => forYouFeed.feed.length)
  const isConnected = useAppSelector(({ network }) => network.isConnected)
  const [status, setStatus] = useState<'loading' | 'failing' | 'none'>('loading')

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
      if (!isNeeded) return
      setStatus('loading')
      void load()
    },
  }
}
