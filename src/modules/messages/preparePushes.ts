import { onBackgroundPush, setForegroundRule } from '@/platform/pushes/notifications'
import { handleBackgroundPush, isShownInForeground } from './receivedNotification'

/** Called by the bundle's entry: a push may start the app without a screen. */
export function preparePushes() {
  setForegroundRule(isShownInForeground)
  onBackgroundPush('BACKGROUND-NOTIFICATION-TASK', handleBackgroundPush)
}
