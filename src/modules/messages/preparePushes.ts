import { onBackgroundPush, setForegroundRule } from '@/platform/pushes/notifications'
import { handleBackgroundPush, isShownInForeground } from './receivedNotification'

/** Must be called from the bundle's entry, because a push can start the app without a screen. */
export function preparePushes() {
  setForegroundRule(isShownInForeground)
  onBackgroundPush('BACKGROUND-NOTIFICATION-TASK', handleBackgroundPush)
}
