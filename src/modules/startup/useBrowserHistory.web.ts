import { useNavigationContainerRef } from 'expo-router'
import { useEffect } from 'react'

/**
 * The router notes a page's state before it has drawn the screens: at the start, and on the way back to a page of an
 * earlier run. From such a note it would build them anew, without text and place; so it gets to note them once more.
 */
export function useBrowserHistory(isAppLoaded: boolean) {
  const navigation = useNavigationContainerRef()
  useEffect(() => {
    if (!isAppLoaded) return
    const noteAgain = () =>
      setTimeout(() => {
        const state = navigation.getRootState()
        if (state) navigation.resetRoot({ ...state })
      })
    function handleWayBack() {
      const stop = navigation.addListener('state', () => {
        stop()
        noteAgain()
      })
    }
    // "/" leads on by itself.
    if (window.location.pathname !== '/') noteAgain()
    // Before the router answers it.
    window.addEventListener('popstate', handleWayBack, true)
    return () => window.removeEventListener('popstate', handleWayBack, true)
  }, [isAppLoaded, navigation])
}
