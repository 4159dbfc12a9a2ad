import { useEffect, useState } from 'react'
import { pauseRequests } from '@/client/requestingViewer'
import { signIn } from '@/client/signIn'
import { firstScreen } from '@/platform/launch/firstScreen'
import { useAppSelector } from '@/state/hooks'
import { handleAuthState } from './handleAuthState'
import { restoreIdentity } from './storedIdentity'

/**
 * Handles every user that the sign-in provider reports. Returns the current viewer's id, or an empty string if there is
 * none yet.
 */
export function useAuthStateChangedHandler() {
  const userId = useAppSelector(({ user }) => user.userId)
  const [isReturning] = useState(userId !== '')

  useEffect(() => {
    pauseRequests()
    void restoreIdentity()
    let latestReport = 0
    let isUnmounted = false
    let unsubscribe = () => {}
    const subscribe = () => {
      if (isUnmounted) return
      unsubscribe = signIn.onUserChanged((user) => {
        const report = ++latestReport
        void handleAuthState(user, { isOutdated: () => report !== latestReport })
      })
    }
    // The store already contains the id of a returning viewer, so the first screen needn't wait for the provider.
    if (isReturning) void firstScreen.then(subscribe)
    else subscribe()
    return () => {
      isUnmounted = true
      latestReport = -1
      unsubscribe()
    }
  }, [isReturning])

  return { userId }
}
