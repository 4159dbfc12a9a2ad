import { useFocusEffect } from 'expo-router'
import { useCallback, useState } from 'react'
import { loadMore } from './loadBatch'

/** Loads more once it is needed, and again at each return to the tab as long as it is. */
export function useNextBatch(isNeeded: boolean) {
  const [hasFailed, setHasFailed] = useState(false)
  const load = useCallback(async () => {
    setHasFailed(false)
    await loadMore()
    // Where it came, nobody asks.
    setHasFailed(true)
  }, [])
  useFocusEffect(
    useCallback(() => {
      if (isNeeded) void load()
    }, [isNeeded, load]),
  )
  return { hasFailed, load }
}
