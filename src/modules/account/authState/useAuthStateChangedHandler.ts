import { useEffect, useState } from 'react'
import { holdRequests } from '@/client/knownViewer'
import { signIn } from '@/client/signIn'
import { store } from '@/state/store'
import { handleAuthState } from './handleAuthState'

/**
 * Follows the identity provider from the first report on; tells the last user that was recorded. A returning viewer is
 * known from the last run, and sees what it has kept while the provider is asked.
 */
export function useAuthStateChangedHandler() {
  const [userId, setUserId] = useState(() => store.getState().user.userId || null)

  useEffect(() => {
    holdRequests()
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
