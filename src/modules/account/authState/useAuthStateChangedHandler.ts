import { useEffect, useRef, useState } from 'react'
import { holdRequests } from '@/client/knownViewer'
import { signIn } from '@/client/signIn'
import { firstScreen } from '@/platform/launch/firstScreen'
import { store } from '@/state/store'
import { handleAuthState } from './handleAuthState'
import { restoreIdentity } from './keptIdentity'

/**
 * Follows the identity provider from the first report on; tells the last user that was recorded. A returning viewer is
 * known from the last run, and sees what it has kept before the provider is asked.
 */
export function useAuthStateChangedHandler() {
  const [userId, setUserId] = useState(() => store.getState().user.userId || null)

  const isReturning = useRef(userId !== null)

  useEffect(() => {
    holdRequests()
    void restoreIdentity()
    let latestReport = 0
    let isOver = false
    let unsubscribe = () => {}
    const follow = () => {
      if (isOver) return
      unsubscribe = signIn.onUserChanged((user) => {
        const report = ++latestReport
        void handleAuthState(user, { isOvertaken: () => report !== latestReport, onRecorded: setUserId })
      })
    }
    if (isReturning.current) void firstScreen.then(follow)
    else follow()
    return () => {
      isOver = true
      latestReport = -1
      unsubscribe()
    }
  }, [])

  return { userId }
}
