import { useNavigationContainerRef } from 'expo-router'
import { useEffect } from 'react'

interface State {
  stale?: boolean
  index?: number
  routes: { state?: State }[]
}

/** What comes from an address alone is stale until the screens are there. */
const isDrawn = (state?: State): boolean =>
  !state || (state.stale === false && isDrawn(state.routes[state.index ?? 0]?.state))

/** In ms, between looks at screens that are still being drawn. */
const PAUSE = 30

/**
 * The router notes a page's state before it has drawn the screens: at the start, and on the way back to a page of an
 * earlier run. From such a note it would build them anew, without text and place; so it gets to note them once more.
 */
export function useBrowserHistory(isAppLoaded: boolean) {
  const navigation = useNavigationContainerRef()
  useEffect(() => {
    if (!isAppLoaded) return
    let timer: ReturnType<typeof setTimeout> | undefined
    function noteAgain() {
      clearTimeout(timer)
      timer = setTimeout(() => {
        const state = navigation.getRootState()
        if (!state || !isDrawn(state)) noteAgain()
        else navigation.resetRoot({ ...state })
      }, PAUSE)
    }
    // "/" leads on by itself.
    if (window.location.pathname !== '/') noteAgain()
    window.addEventListener('popstate', noteAgain)
    return () => {
      clearTimeout(timer)
      window.removeEventListener('popstate', noteAgain)
    }
  }, [isAppLoaded, navigation])
}
