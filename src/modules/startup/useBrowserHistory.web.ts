import { useNavigationContainerRef } from 'expo-router'
import { useEffect } from 'react'

/** In ms, until the screens of a page are there. */
const DRAWING_TIME = 300

/**
 * The router notes a page's state at the start, before it has drawn the screens. From such a note it would build them
 * anew on the way back, without text and place; so it gets to note them once more.
 */
export function useBrowserHistory(isAppLoaded: boolean) {
  const navigation = useNavigationContainerRef()
  useEffect(() => {
    // "/" leads on by itself.
    if (!isAppLoaded || window.location.pathname === '/') return
    const timer = setTimeout(() => {
      const state = navigation.getRootState()
      if (state) navigation.resetRoot({ ...state })
    }, DRAWING_TIME)
    return () => clearTimeout(timer)
  }, [isAppLoaded, navigation])
}
