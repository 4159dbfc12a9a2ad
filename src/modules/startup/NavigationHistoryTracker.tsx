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
  // A link's screen with a way back keeps this mark of the router's, which a browser would show in the address.
  const { initial, ...searchParams } = useGlobalSearchParams()
  useEffect(() => {
    if (initial !== undefined) router.setParams({ initial: undefined })
  }, [initial])

  // The router gives a new record at every turn; only another content is another screen.
  const paramsText = JSON.stringify(searchParams)

  const shownScreen = useRef('')
  useEffect(() => {
    const params = JSON.parse(paramsText)
    // A link's episode leaves the address once it has been used, which is no other screen either.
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
