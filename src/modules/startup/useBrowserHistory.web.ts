import { useNavigationContainerRef } from 'expo-router'
import { useEffect } from 'react'

/** Lets a browser's "back" find the pages as the viewer left them, and those from before a reload at all. */
export function useBrowserHistory(isAppLoaded: boolean) {
  const navigation = useNavigationContainerRef()

  // Of a page from before a reload the router knows the address alone, and would build all anew from it: the app would
  // start over. What has the key of the app's frame leaves that standing.
  useEffect(() => {
    const container = navigation.current
    if (!container) return
    const { resetRoot } = container
    container.resetRoot = (state) => {
      const frame = container.getRootState().routes[0]
      const withFrame = state?.routes.map((route) =>
        route.name === frame?.name ? { ...route, key: frame.key } : route,
      )
      resetRoot(state && ({ ...state, routes: withFrame } as typeof state))
    }
    return () => {
      container.resetRoot = resetRoot
    }
  }, [navigation])

  // The router has put the first page into the browser's history before the screens were there, so it does so again.
  // The page "/" leads on to another one, which the router notes in time.
  useEffect(() => {
    if (isAppLoaded && window.location.pathname !== '/')
      navigation.resetRoot({ ...navigation.getRootState() })
  }, [isAppLoaded, navigation])
}
