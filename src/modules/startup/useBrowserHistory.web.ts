import { useNavigationContainerRef } from 'expo-router'
import { useEffect } from 'react'

/** Lets the browser's back button restore the previous pages, also after a reload. */
export function useBrowserHistory(isAppLoaded: boolean) {
  const navigation = useNavigationContainerRef()

  // After a reload, the router only knows the addresses of the previous pages. If the viewer went back to one, the
  // router would create a navigation state with another key for the root route, and React would mount the whole app
  // again. So keep the key of the root route.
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
  // is incomplete. Reset the navigation to its current state, so that the router saves it again.
  useEffect(() => {
    const isRedirect = window.location.pathname === '/'
    if (isAppLoaded && !isRedirect) navigation.resetRoot({ ...navigation.getRootState() })
  }, [isAppLoaded, navigation])
}
