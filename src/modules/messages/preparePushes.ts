import { onBackgroundPush, setForegroundRule } from '@/platform/pushes/notifications'
import { handleBackgroundPush, isShownInForeground } from './receivedNotification'

/**
 * Must be called when the app's bundle is loaded and not by a component, because a push can start the app without
 * rendering anything.
 */
export function preparePushes() {
  setForegroundRule(isShownInForeground)
  onBackgroundPush('BACKGROUND-NOTIFICATION-TASK', handleBackgroundPush)
}
