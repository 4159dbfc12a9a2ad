import { useNavigationContainerRef } from 'expo-router'
import { useEffect } from 'react'

/** Lets the browser's back button restore each page as the viewer left it, even pages from before a reload. */
export function useBrowserHistory(isAppLoaded: boolean) {
  const navigation = useNavigationContainerRef()

  // For pages from before a reload, the router only knows the address. It would create a new navigation state with
  // another key for the root route, and React would mount the whole app again. So keep the key of the root route.
  useEffect(() => {
    const container = navigation.current
    if (!container) return
    const { resetRoot } = container
    container.resetRoot = (state) => {
      const root = container.getRootState().routes[0]
      const routes = state?.routes.map((route) =>
        route.name === root?.name ? { ...route, key: root.key } : route,
      )
      resetRoot(state && ({ ...state, routes } as typeof state))
    }
    return () => {
      container.resetRoot = resetRoot
    }
  }, [navigation])

  // The router saves the first page to the browser's history before the page's screens are mounted, so the saved state
  // is incomplete. Setting the state again saves all of it. The page "/" only redirects, so it doesn't need this.
  useEffect(() => {
    if (isAppLoaded && window.location.pathname !== '/')
      navigation.resetRoot({ ...navigation.getRootState() })
  }, [isAppLoaded, navigation])
}
