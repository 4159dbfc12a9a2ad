import { useEffect, useState } from 'react'
import { pauseRequests } from '@/client/requestingViewer'
import { signIn } from '@/client/signIn'
import { firstScreen } from '@/platform/launch/firstScreen'
import { useAppSelector } from '@/state/hooks'
import { handleAuthState } from './handleAuthState'
import { restoreIdentity } from './storedIdentity'

/**
 * Handles every user that the sign-in provider reports. Returns the current viewer's id, or an empty string if there is
 * none yet. A returning viewer's id is restored from the storage, and the provider is only asked after the first screen.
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
