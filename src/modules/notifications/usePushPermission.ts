import { useEffect } from 'react'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { useReturnToForeground } from '@/components/useReturnToForeground'
import { readNotificationPermission } from '@/platform/pushes/notificationPermission'
import { useAppSelector } from '@/state/hooks'
import {
  selectNotificationPermissinStatus,
  setNotificationsPermissionGranted,
} from '@/state/slices/persistedLocalDataSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'

export async function readPushPermission() {
  try {
    const { granted } = await readNotificationPermission()
    if (granted === selectNotificationPermissinStatus(store.getState())) return
    store.dispatch(setNotificationsPermissionGranted({ granted }))
    localStorage.save('notificationsGranted', granted)
  } catch (error) {
    const extra = { screen: 'Notifications' }
    sendErrorToSentry({ name: 'NotificationsPermissionError', error, context: { extra } })
  }
}

/**
 * Returns whether the app may send notifications. The permission is read again after each return to the app, because
 * the viewer can change it in the system settings.
 */
export function usePushPermission() {
  useEffect(() => void readPushPermission(), [])
  useReturnToForeground(readPushPermission)
  return useAppSelector(selectNotificationPermissinStatus)
}
