import { useNavigationContainerRef } from 'expo-router'
import { useEffect } from 'react'

/** Makes the browser's back button restore pages as the viewer left them, also those from before a reload. */
export function useBrowserHistory(isAppLoaded: boolean) {
  const navigation = useNavigationContainerRef()

  // For a page from before a reload, the router only has the address. It would build a new navigation state, and so
  // mount the whole app again. Reusing the key of the root route prevents that.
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

  // The router has stored the first page in the browser's history before its screens were mounted. Resetting the state
  // makes it store the page again. The page "/" doesn't need this, because it redirects.
  useEffect(() => {
    if (isAppLoaded && window.location.pathname !== '/')
      navigation.resetRoot({ ...navigation.getRootState() })
  }, [isAppLoaded, navigation])
}
