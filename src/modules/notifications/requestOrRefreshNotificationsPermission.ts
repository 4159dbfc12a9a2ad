import { AppState } from 'react-native'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { colors } from '@/components/colors'
import {
  askForNotifications,
  isPermissionDialogModal,
  readNotificationPermission,
} from '@/platform/pushes/notificationPermission'
import type { NotificationPermission } from '@/platform/pushes/notificationPermission.types'
import { isEmulator, prepareNotificationChannel } from '@/platform/pushes/pushTokens'
import { setNotificationsPermissionGranted } from '@/state/slices/persistedLocalDataSlice'
import { startAppListening, store } from '@/state/store'
import { refreshPushToken } from './pushToken'

interface Outcome {
  existingStatusResult: NotificationPermission
  /** The permission after the viewer was asked. Undefined if they weren't asked. */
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
/** True from the viewer's answer in the system's permission dialog until the app returns to the foreground. */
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
 * Asks for the permission to send notifications, if the system still allows that. Then registers or revokes the
 * device's push tokens. Never rejects.
 */
export async function requestOrRefreshNotificationsPermission({
  screen,
  mayAsk = true,
}: {
  /** Identifies the caller in events. */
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
    // Don't wait for the request, because a slow network would delay onboarding.
    refreshPushToken({ screen, granted }).catch(report)
    return { existingStatusResult, finalStatusResult }
  } catch (error) {
    report(error)
    return { existingStatusResult: unknownPermission }
  }
}

/** Asks for the permission before the next screen opens. Only waits for the answer if the dialog covers the app. */
export async function askBeforeNextScreen(screen: string) {
  const outcome = requestOrRefreshNotificationsPermission({ screen })
  if (isPermissionDialogModal) await outcome
}

/**
 * Registers the device again when another user signs in, because the service sends a user's pushes to the devices that
 * are registered for them.
 */
export function registerNotificationListeners() {
  // `StartUp` or onboarding registers the device for the first user.
  let isFirstUser = store.getState().user.userId === ''
  startAppListening({
    predicate: (_, { user }, { user: before }) => user.status === 'signedIn' && user.userId !== before.userId,
    effect: () => {
      if (!isFirstUser)
        void requestOrRefreshNotificationsPermission({ screen: 'viewer-change', mayAsk: false })
      isFirstUser = false
    },
  })
}

/** Call this after every return to the app, because the viewer may have changed the permission in the settings. */
export function refreshPermissionAfterReturn() {
  // The system's permission dialog also causes a return to the app. Asking again would immediately reopen the dialog.
  const isFromDialog = isAsking || isReturningFromDialog
  isReturningFromDialog = false
  const isInFirstRun = store.getState().session.currentScreen?.includes('onboarding')
  if (!isFromDialog && !isInFirstRun)
    void requestOrRefreshNotificationsPermission({ screen: 'app-state-change' })
}
