import { useEffect, useState } from 'react'
import { signIn } from '@/client/signIn'
import { handleAuthState } from './handleAuthState'

/** Follows the identity provider from the first report on; tells the last user that was recorded. */
export function useAuthStateChangedHandler() {
  const [userId, setUserId] = useState<string | null>(null)

  useEffect(() => {
    let latestReport = 0
    const unsubscribe = signIn.onUserChanged((user) => {
      const report = ++latestReport
      void handleAuthState(user, { isOvertaken: () => report !== latestReport, onRecorded: setUserId })
    })
    return () => {
      latestReport = -1
      unsubscribe()
    }
  }, [])

  return { userId }
}
