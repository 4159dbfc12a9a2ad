import { useRef } from 'react'
import { queryClient } from '@/client/serviceClient'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { useUser } from '@/state/hooks'
import { shelvesQuery } from '../shelvesQuery'
import { loadFirstPictures } from './useFirstPictures'

/** For a viewer who will come to shelves that nobody has asked for yet: once, they are there before them. */
export function usePrepareHome() {
  const { userId } = useUser()
  const language = useCurrentLanguage()
  const isPrepared = useRef(false)

  return async () => {
    if (isPrepared.current) return
    isPrepared.current = true
    try {
      const { body } = await queryClient.fetchQuery(shelvesQuery({ userId, language }))
      await loadFirstPictures(body, body.shelves)
    } catch {
      // The home screen asks again.
    }
  }
}
