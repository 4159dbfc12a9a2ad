import { router, useFocusEffect, useLocalSearchParams } from 'expo-router'
import { useCallback, useEffect, useRef } from 'react'
import { performanceLogging } from '@/analytics/performanceLogging'
import { trackInfo } from '@/analytics/trackInfo'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { useAppSelector } from '@/state/hooks'
import {
  incrementDiscoveryShownCount,
  setPendingEmailVerification,
} from '@/state/slices/persistedLocalDataSlice'
import { clearDidOpenAppFromDeeplinkInSession } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'

/**
 * Time after which the home screen resets `didOpenAppFromDeeplinkInSession`. Other screens use this field to find out
 * whether a link has opened the app.
 */
const DEEPLINK_MEMORY_MS = 5000

/**
 * Counts how often the home screen is shown. Also opens the screens that wait for it: the e-mail verification, and the
 * summary of the series that onboarding has chosen.
 */
export function useHomeVisits({ hasShelves }: { hasShelves: boolean }) {
  useEffect(() => {
    performanceLogging.logAppStartupTime({ landingScreen: 'discovery' })
    trackInfo('discovery-mounted', cachedDeviceInfo.getDeviceInfo())
  }, [])

  useFocusEffect(
    useCallback(() => {
      store.dispatch(incrementDiscoveryShownCount())
    }, []),
  )

  const isVerificationPending = useAppSelector((state) => state.persistedLocalData.pendingEmailVerification)
  useFocusEffect(
    useCallback(() => {
      if (!isVerificationPending) return
      store.dispatch(setPendingEmailVerification(false))
      router.push({ pathname: '/verify-email', params: { source: 'delayed' } })
    }, [isVerificationPending]),
  )

  const { redirectAfterRenderToSeriesId: seriesId } = useLocalSearchParams<{
    redirectAfterRenderToSeriesId?: string
  }>()
  const openedSeriesId = useRef<string>(undefined)
  useEffect(() => {
    if (!seriesId || !hasShelves || openedSeriesId.current === seriesId) return
    openedSeriesId.current = seriesId
    router.replace('/(tabs)')
    router.push({ pathname: '/summary', params: { seriesId } })
  }, [seriesId, hasShelves])

  const isFromDeeplink = useAppSelector((state) => state.session.didOpenAppFromDeeplinkInSession)
  useEffect(() => {
    if (!isFromDeeplink) return
    const timer = setTimeout(() => store.dispatch(clearDidOpenAppFromDeeplinkInSession()), DEEPLINK_MEMORY_MS)
    return () => clearTimeout(timer)
  }, [isFromDeeplink])
}
