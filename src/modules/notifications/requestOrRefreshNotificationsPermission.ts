import { AppState } from 'react-native'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { colors } from '@/components/colors'
import { askForNotifications, readNotificationPermission } from '@/platform/pushes/notificationPermission'
import type { NotificationPermission } from '@/platform/pushes/notificationPermission.types'
import { isEmulator, prepareNotificationChannel } from '@/platform/pushes/pushTokens'
import { setNotificationsPermissionGranted } from '@/state/slices/persistedLocalDataSlice'
import { startAppListening, store } from '@/state/store'
import { refreshPushToken } from './pushToken'

interface Outcome {
  existingStatusResult: NotificationPermission
  /** Only where the viewer was asked. */
  finalStatusResult?: NotificationPermission
}

const onEmulator: NotificationPermission = {
  status: 'granted',
  expires: 'never',
  granted: true,
  canAskAgain: false,
}
const unknown: NotificationPermission = {
  status: 'undetermined',
  expires: 0,
  granted: false,
  canAskAgain: true,
}

let isAsking = false
/** The viewer has answered the system's dialog, and the app isn't back in front yet. */
let isReturnDue = false

async function ask(screen: string, permissionStatus: string) {
  trackInfo('native_notification_permission_popup-requested', { screen, permissionStatus })
  isAsking = true
  const answer = await askForNotifications().finally(() => {
    isAsking = false
    isReturnDue = AppState.currentState !== 'active'
  })
  const { granted } = answer
  trackInfo('native_notification_permission_popup-result', { screen, granted, permissionStatus: answer })
  return answer
}

/**
 * Asks the viewer where the system still lets the app, and keeps the device's record at the service in step with the
 * permission. Never rejects. `screen` names the caller.
 */
export async function requestOrRefreshNotificationsPermission({
  screen,
  mayAsk = true,
}: {
  screen: string
  mayAsk?: boolean
}): Promise<Outcome> {
  const report = (error: unknown) =>
    sendErrorToSentry({ name: 'NotificationsPermissionError', error, context: { extra: { screen } } })

  prepareNotificationChannel(colors.dark.accent.primary).catch(report)
  if (isEmulator) return { existingStatusResult: onEmulator }
  try {
    const existingStatusResult = await readNotificationPermission()
    const { granted: wasGranted, canAskAgain, status } = existingStatusResult
    const isToAsk = mayAsk && !wasGranted && canAskAgain
    const finalStatusResult = isToAsk ? await ask(screen, status) : undefined
    const { granted } = finalStatusResult ?? existingStatusResult
    store.dispatch(setNotificationsPermissionGranted({ granted }))
    // The first run goes on meanwhile: a slow network would hold it up.
    refreshPushToken({ screen, granted }).catch(report)
    return { existingStatusResult, finalStatusResult }
  } catch (error) {
    report(error)
    return { existingStatusResult: unknown }
  }
}

/** The service pushes to whom the device is registered for. */
startAppListening({
  predicate: (_, { user }, { user: before }) => user.status === 'signedIn' && user.userId !== before.userId,
  effect: () => void requestOrRefreshNotificationsPermission({ screen: 'viewer-change', mayAsk: false }),
})

/**
 * For every return to the app. The system's dialog takes the app out of the front: the return from it would bring the
 * question again at once.
 */
export function refreshPermissionAfterReturn() {
  const isFromDialog = isAsking || isReturnDue
  isReturnDue = false
  const isInFirstRun = store.getState().session.currentScreen?.includes('onboarding')
  if (!isFromDialog && !isInFirstRun)
    void requestOrRefreshNotificationsPermission({ screen: 'app-state-change' })
}
