import { router, useGlobalSearchParams, usePathname } from 'expo-router'
import { useEffect, useRef } from 'react'
import { sanitizeParamsForLogging } from '@/analytics/sanitizeUrlForLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { selectLastWatchedSeries } from '@/state/slices/persistedLocalDataSlice'
import { addToNavigationHistory } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'

export const getScreenName = (pathname: string) => (pathname === '/' ? 'home' : pathname.split('/').at(-1))

export function NavigationHistoryTracker() {
  const pathname = usePathname()
  // Remove the parameter `initial`, which the router adds if a screen is opened with `withAnchor`. Browsers would show
  // it in the address bar.
  const { initial, ...searchParams } = useGlobalSearchParams()
  useEffect(() => {
    if (initial !== undefined) router.setParams({ initial: undefined })
  }, [initial])

  // The router returns a new object at each render, so compare its content instead.
  const paramsText = JSON.stringify(searchParams)

  const shownScreen = useRef('')
  useEffect(() => {
    const params = JSON.parse(paramsText)
    // Ignore `episodeNumber`. The player removes this parameter after it has opened the episode of a link, but the
    // screen is still the same.
    const screen = JSON.stringify([pathname, { ...params, episodeNumber: undefined }])
    if (!params.episodeNumber && screen === shownScreen.current) return
    shownScreen.current = screen
    trackInfo('screen-view', {
      screenName: getScreenName(pathname),
      pathname,
      params: sanitizeParamsForLogging(params),
      lastWatchedSeries: selectLastWatchedSeries(store.getState()),
    })
    store.dispatch(addToNavigationHistory({ pathname, params, at: Date.now() }))
  }, [pathname, paramsText])

  return null
}
