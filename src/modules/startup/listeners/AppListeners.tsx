import { useEffect } from 'react'
import { AppState, type AppStateStatus } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { trackingService } from '@/analytics/trackingService'
import { registerNewVisit } from '@/analytics/visits'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import { refreshPermissionAfterReturn } from '@/modules/notifications'
import { resumeSync, sendUnsentProgress } from '@/modules/series'
import { onNetworkChange } from '@/platform/network/network'
import { clearBadge } from '@/platform/pushes/badge'
import { useAppSelector } from '@/state/hooks'
import { setNetworkState } from '@/state/slices/networkSlice'
import { setScreenBeforeBackgroundAppState } from '@/state/slices/persistedLocalDataSlice'
import { expireProgress } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { updateUserDeviceTimezone } from './updateUserDeviceTimezone'

function refreshAfterReturn() {
  refreshPermissionAfterReturn()
  if (store.getState().session.currentScreen?.includes('onboarding')) return
  clearBadge()
  registerNewVisit()
  void updateUserDeviceTimezone()
  void queryClient.invalidateQueries({ queryKey: queryKeys.user.validateDeviceTime().queryKey })
  // The viewer may have watched on another device in the meantime, so their progress has to be requested again.
  store.dispatch(expireProgress('unknown'))
  void queryClient.invalidateQueries({ queryKey: queryKeys.shelves.all._def })
  // If the device clock was ahead and has been corrected, these responses would stay fresh until the clock reaches their
  // time.
  void queryClient.invalidateQueries({ predicate: ({ state }) => state.dataUpdatedAt > Date.now() })
}

function trackAppState(currentAppState: AppStateStatus, nextAppState: AppStateStatus) {
  const { currentScreen } = store.getState().session
  trackInfo('app_state-change', { currentAppState, nextAppState, currentScreen })
  if (nextAppState === 'background') {
    trackInfo('background-inactive-change_current-screen', { currentScreen })
    if (currentScreen) store.dispatch(setScreenBeforeBackgroundAppState(currentScreen))
    void sendUnsentProgress()
  }
}

/** Updates data at launch, after a return to the foreground, and when the network or the viewer changes. */
export function AppListeners() {
  useEffect(() => {
    let current = AppState.currentState
    const appState = AppState.addEventListener('change', (next) => {
      trackAppState(current, next)
      current = next
    })
    const stopNetwork = onNetworkChange(({ isConnected, isInternetReachable, details }) => {
      trackInfo('network_info-change', { isConnected, isInternetReachable, details })
      trackingService.handleConnectionStatusChange({
        isConnected: isConnected === true && isInternetReachable === true,
      })
      store.dispatch(setNetworkState({ isConnected, isInternetReachable, details }))
      if (isInternetReachable) void resumeSync()
    })
    return () => {
      appState.remove()
      stopNetwork()
    }
  }, [])
  useReturnToForeground(refreshAfterReturn)

  const userId = useAppSelector(({ user }) => user.userId)
  // Countdowns depend on the time zone. The viewer may have travelled since the last launch, and for a new viewer the
  // service may only know the time zones of their other devices.
  useEffect(() => {
    if (userId) void updateUserDeviceTimezone()
  }, [userId])

  return null
}
