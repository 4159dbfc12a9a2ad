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
  /** Only set if the viewer was asked. */
  finalStatusResult?: NotificationPermission
}

const emulatorPermission: NotificationPermission = {
  status: 'granted',
  expires: 'never',
  granted: true,
  canAskAgain: false,
}
const unknownPermission: NotificationPermission = {
  status: 'undetermined',
  expires: 0,
  granted: false,
  canAskAgain: true,
}

let isAsking = false
/** The viewer has answered the system's dialog, but the app isn't in the foreground again yet. */
let isReturningFromDialog = false

async function ask(screen: string, permissionStatus: string) {
  trackInfo('native_notification_permission_popup-requested', { screen, permissionStatus })
  isAsking = true
  const permission = await askForNotifications().finally(() => {
    isAsking = false
    isReturningFromDialog = AppState.currentState !== 'active'
  })
  const { granted } = permission
  trackInfo('native_notification_permission_popup-result', { screen, granted, permissionStatus: permission })
  return permission
}

/**
 * Asks for the permission if the system still allows that, and registers the device's push tokens accordingly. Never
 * rejects. `screen` names the caller in events.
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
  if (isEmulator) return { existingStatusResult: emulatorPermission }
  try {
    const existingStatusResult = await readNotificationPermission()
    const { granted: wasGranted, canAskAgain, status } = existingStatusResult
    const shouldAsk = mayAsk && !wasGranted && canAskAgain
    const finalStatusResult = shouldAsk ? await ask(screen, status) : undefined
    const { granted } = finalStatusResult ?? existingStatusResult
    store.dispatch(setNotificationsPermissionGranted({ granted }))
    // Not awaited: a slow network would delay onboarding.
    refreshPushToken({ screen, granted }).catch(report)
    return { existingStatusResult, finalStatusResult }
  } catch (error) {
    report(error)
    return { existingStatusResult: unknownPermission }
  }
}

/** The service sends pushes to the user that the device is registered for. */
startAppListening({
  predicate: (_, { user }, { user: before }) => user.status === 'signedIn' && user.userId !== before.userId,
  effect: () => void requestOrRefreshNotificationsPermission({ screen: 'viewer-change', mayAsk: false }),
})

/**
 * Call this after every return to the app. The system's permission dialog counts as leaving the app, so the return from
 * it is ignored: the viewer would be asked again immediately.
 */
export function refreshPermissionAfterReturn() {
  const isFromDialog = isAsking || isReturningFromDialog
  isReturningFromDialog = false
  const isInFirstRun = store.getState().session.currentScreen?.includes('onboarding')
  if (!isFromDialog && !isInFirstRun)
    void requestOrRefreshNotificationsPermission({ screen: 'app-state-change' })
}
