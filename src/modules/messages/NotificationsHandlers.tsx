import { useEffect } from 'react'
import { getLaunchTap, onNotification, onNotificationTap } from '@/platform/pushes/notifications'
import { addForegroundMessageListener } from '@/platform/services/crmSdk'
import { handleCrmPush, handleNotification } from './receivedNotification'
import { handleTap } from './tappedNotification'

export function NotificationsHandlers() {
  useEffect(() => {
    const stops = [
      onNotification(handleNotification),
      addForegroundMessageListener(handleCrmPush),
      onNotificationTap(handleTap),
    ]
    const launchTap = getLaunchTap()
    if (launchTap) handleTap(launchTap)
    return () => {
      for (const stop of stops) stop()
    }
  }, [])
  return null
}
