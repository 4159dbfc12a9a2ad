import { waitFor } from '@testing-library/react'
import { AppState } from 'react-native'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import * as permission from '@/platform/pushes/notificationPermission'
import * as push from '@/platform/pushes/pushTokens'
import { addToNavigationHistory } from '@/state/slices/sessionSlice'
import { clearStore, setUser, type UserRecord } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import {
  refreshPermissionAfterReturn,
  registerNotificationListeners,
  requestOrRefreshNotificationsPermission,
} from './requestOrRefreshNotificationsPermission'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))
jest.mock('@/analytics/sendErrorToSentry', () => ({ sendErrorToSentry: jest.fn() }))
jest.mock('@/platform/pushes/notificationPermission')
jest.mock('@/platform/pushes/pushTokens', () => ({
  isEmulator: false,
  prepareNotificationChannel: async () => {},
  getPushTokens: jest.fn(),
}))

const granted = { status: 'granted', granted: true, canAskAgain: true, expires: 'never' } as const
const denied = { status: 'denied', granted: false, canAskAgain: false, expires: 'never' } as const
const undecided = { status: 'undetermined', granted: false, canAskAgain: true, expires: 'never' } as const

const screen = 'root-stack'
const system = jest.mocked(permission)
const registrations: object[] = []
let status: number

beforeEach(async () => {
  jest.useFakeTimers()
  jest.clearAllMocks()
  registrations.length = 0
  status = 201
  window.localStorage.clear()
  store.dispatch(setUser({ userId: 'anna' } as UserRecord))
  jest.mocked(push.getPushTokens).mockResolvedValue({ expo: 'new', fcm: 'phone' })
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (_, init) => {
    registrations.push(JSON.parse(String(init?.body)))
    return Response.json('Success', { status })
  })
})

const eventNames = () => jest.mocked(trackInfo).mock.calls.map(([name]) => name)
const reports = () => jest.mocked(sendErrorToSentry).mock.calls.map(([{ name }]) => name)
const isGranted = () => store.getState().persistedLocalData.notificationsPermissionGranted

async function refresh() {
  const outcome = await requestOrRefreshNotificationsPermission({ screen })
  await jest.advanceTimersByTimeAsync(20)
  return outcome
}

test('asks a viewer who was never asked, and registers the push tokens', async () => {
  system.readNotificationPermission.mockResolvedValue(undecided)
  system.askForNotifications.mockResolvedValue(granted)
  expect(await refresh()).toEqual({ existingStatusResult: undecided, finalStatusResult: granted })
  expect(isGranted()).toBe(true)
  expect(registrations).toMatchObject([{ pushRevoked: false, expoPushToken: 'new', fcmPushToken: 'phone' }])
  expect(eventNames()).toEqual([
    'native_notification_permission_popup-requested',
    'native_notification_permission_popup-result',
    'push_token-registered',
  ])
  expect(localStorage.get('notificationsGranted')).toBe(true)
  expect(JSON.stringify(jest.mocked(trackInfo).mock.calls)).not.toMatch(/"new"|"phone"/)
})

test("does not ask again after the return from the system's dialog", async () => {
  let resolveDialog = (_: typeof undecided) => {}
  system.readNotificationPermission.mockResolvedValue(undecided)
  system.askForNotifications.mockImplementation(() => new Promise((resolve) => (resolveDialog = resolve)))
  const refreshing = refresh()
  await waitFor(() => expect(system.askForNotifications).toHaveBeenCalled())
  // On some phones, the app returns to the foreground before the permission request resolves, on others afterwards.
  // Test both.
  refreshPermissionAfterReturn()
  jest.spyOn(AppState, 'currentState', 'get').mockReturnValue('background')
  resolveDialog(undecided)
  await refreshing
  refreshPermissionAfterReturn()
  expect(system.readNotificationPermission).toHaveBeenCalledTimes(1)

  refreshPermissionAfterReturn()
  expect(system.readNotificationPermission).toHaveBeenCalledTimes(2)
})

test('checks the permission again after onboarding, if the viewer returns from the settings', async () => {
  system.readNotificationPermission.mockResolvedValue(undecided)
  system.askForNotifications.mockResolvedValue(denied)
  jest.spyOn(AppState, 'currentState', 'get').mockReturnValue('inactive')
  store.dispatch(addToNavigationHistory({ pathname: '/onboarding/notifications', params: {}, at: 0 }))
  await refresh()
  refreshPermissionAfterReturn()
  store.dispatch(addToNavigationHistory({ pathname: '/', params: {}, at: 0 }))
  // The viewer has allowed notifications in the system settings in the meantime.
  system.readNotificationPermission.mockResolvedValue(granted)
  refreshPermissionAfterReturn()
  await jest.advanceTimersByTimeAsync(20)
  expect(registrations).toMatchObject([{ pushRevoked: false, expoPushToken: 'new' }])
})

test('registers the device for each viewer after the first, without asking them', async () => {
  system.readNotificationPermission.mockResolvedValue(granted)
  store.dispatch(clearStore())
  registerNotificationListeners()
  store.dispatch(setUser({ userId: 'anna' } as UserRecord))
  store.dispatch(setUser({ userId: 'ben' } as UserRecord))
  await jest.advanceTimersByTimeAsync(20)
  expect(registrations).toMatchObject([{ pushRevoked: false, expoPushToken: 'new' }])

  system.readNotificationPermission.mockResolvedValue(undecided)
  store.dispatch(setUser({ userId: 'ben' } as UserRecord))
  store.dispatch(setUser({ userId: 'anna' } as UserRecord))
  await jest.advanceTimersByTimeAsync(20)
  expect(system.readNotificationPermission).toHaveBeenCalledTimes(2)
  expect(system.askForNotifications).not.toHaveBeenCalled()
})

test('revokes the tokens if the permission was withdrawn', async () => {
  await secureStorage.save('pushToken', 'old')
  localStorage.save('notificationsGranted', true)
  system.readNotificationPermission.mockResolvedValue(denied)
  await refresh()
  expect(system.askForNotifications).not.toHaveBeenCalled()
  expect(registrations).toEqual([{ deviceId: expect.any(String), pushRevoked: true }])
  expect(isGranted()).toBe(false)
  expect(localStorage.get('notificationsGranted')).toBe(false)
  const change = { screen, previousGranted: true, currentGranted: false }
  expect(trackInfo).toHaveBeenLastCalledWith('push_token-registered', expect.objectContaining(change))
})

test('sends nothing for a device that never had a token', async () => {
  system.readNotificationPermission.mockResolvedValue(denied)
  await refresh()
  expect(registrations).toEqual([])
  expect(await secureStorage.get('pushToken')).toBe('')
})

test('reports an error for any status other than 201', async () => {
  status = 200
  system.readNotificationPermission.mockResolvedValue(granted)
  await refresh()
  expect(reports()).toEqual(['RegisterPushTokenError'])
  expect(localStorage.get('notificationsGranted')).toBeUndefined()
})

test('does not wait for a slow push service, and reports its failure', async () => {
  let fail = (_error: Error) => {}
  jest.mocked(push.getPushTokens).mockReturnValue(new Promise((_, reject) => (fail = reject)))
  system.readNotificationPermission.mockResolvedValue(granted)
  expect(await refresh()).toMatchObject({ existingStatusResult: granted })
  fail(new Error('no tokens'))
  await jest.advanceTimersByTimeAsync(0)
  expect(reports()).toEqual(['NotificationsPermissionError'])
  expect(isGranted()).toBe(true)
})

test('returns "undetermined" if the permission cannot be read', async () => {
  system.readNotificationPermission.mockRejectedValue(new Error('broken'))
  expect(await refresh()).toMatchObject({ existingStatusResult: { status: 'undetermined', granted: false } })
  expect(reports()).toEqual(['NotificationsPermissionError'])
})
