import { useRef } from 'react'
import { queryClient } from '@/client/queryClient'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { useUser } from '@/state/hooks'
import { store } from '@/state/store'
import { selectShelvesRequest, shelvesQuery } from '../shelvesQuery'
import { loadFirstPictures } from './useFirstPictures'

/** Returns a function that prefetches the home screen's shelves and first images. Further calls have no effect. */
export function usePrefetchHome() {
  const { userId } = useUser()
  const language = useCurrentLanguage()
  const isPrefetched = useRef(false)

  return async () => {
    if (isPrefetched.current) return
    isPrefetched.current = true
    try {
      const request = selectShelvesRequest(store.getState())
      const { body } = await queryClient.fetchQuery(shelvesQuery({ userId, language, ...request }))
      await loadFirstPictures(body, body.shelves)
    } catch {
      // Ignore the error, because the home screen requests the shelves again.
    }
  }
}
