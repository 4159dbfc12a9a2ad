import { render } from '@testing-library/react'
import { router } from 'expo-router'
import { trackInfo } from '@/analytics/trackInfo'
import type { NotificationRequest } from '@/platform/pushes/notifications.types'
import {
  addToNavigationHistory,
  finalizeAppStartup,
  setDeeplinkNavigation,
} from '@/state/slices/sessionSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { NotificationsHandlers } from './NotificationsHandlers'
import { isShownInForeground } from './receivedNotification'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))

const emit = (name: 'push' | 'tap', detail: object) =>
  window.dispatchEvent(new CustomEvent(`device-${name}`, { detail }))
const eventNames = () => jest.mocked(trackInfo).mock.calls.map(([name]) => name)
const showOnboarding = (shouldShowOnboarding: boolean) =>
  store.dispatch(finalizeAppStartup({ isAppReady: true, shouldShowOnboarding }))

let lastId = 0
const tapOn = (data: object, trigger: object | null = null) => ({
  notification: { request: { identifier: String(++lastId), content: { data }, trigger } },
})

beforeEach(() => {
  jest.useFakeTimers()
  jest.clearAllMocks()
  window.testDevice = undefined
  window.localStorage.clear()
  showOnboarding(false)
  store.dispatch(setDeeplinkNavigation(undefined))
  store.dispatch(addToNavigationHistory({ pathname: '/', params: {}, at: 0 }))
  jest.spyOn(router, 'push').mockImplementation()
})
afterEach(() => jest.useRealTimers())

const openedRoutes = async () => {
  await jest.runAllTimersAsync()
  return jest.mocked(router.push).mock.calls.map(([href]) => href)
}
const destination = () => store.getState().session.deeplinkNavigation

test('posts a local notification for a push whose text is only in its remote message', () => {
  const shown: NotificationRequest[] = []
  const watch = (event: Event) => {
    const notification = (event as CustomEvent<NotificationRequest>).detail
    if (isShownInForeground(notification)) shown.push(notification)
  }
  window.addEventListener('device-push', watch)
  render(<NotificationsHandlers />)
  const remoteMessage = { notification: { title: 'New episode', body: 'Now' }, data: { uri: 'morvelatv://' } }
  emit('push', { identifier: 'p1', content: {}, trigger: { type: 'push', remoteMessage } })
  expect(shown).toEqual([
    {
      identifier: 'p1',
      content: { title: 'New episode', body: 'Now', data: { uri: 'morvelatv://' } },
      trigger: null,
    },
  ])
  expect(eventNames()).toEqual(['push_notification-received'])
  expect(localStorage.get('locallyScheduledNotificationIdentifier')).toBeUndefined()

  const messageWithoutBody = { notification: { title: 'New episode' } }
  emit('push', {
    identifier: 'p2',
    content: {},
    trigger: { type: 'push', remoteMessage: messageWithoutBody },
  })
  expect(shown).toHaveLength(1)
  expect(eventNames().at(-1)).toBe('push_notification-missing_data')
  window.removeEventListener('device-push', watch)
})

const series = (params: object) => ({
  screenName: '/playlist',
  params: { ...params, source: 'notification' },
})

test.each([
  [
    'the series and episode',
    { uri: 'morvelatv://playlist?seriesId=12&episodeNumber=3' },
    series({ seriesId: '12', episodeNumber: '3' }),
    [],
  ],
  [
    'a series with escaped parameters',
    { uri: 'morvelatv://playlist?slug=a\\u0026episodeNumber=3' },
    series({ slug: 'a', episodeNumber: '3' }),
    [],
  ],
  [
    'the route if there are a route and a link',
    { route: 'morvelatv://sign-in', uri: 'morvelatv://more' },
    undefined,
    [{ pathname: '/sign-in', params: {} }],
  ],
  [
    'a web page, even if its address is not encoded',
    { uri: 'morvelatv://web-view?url=https://a.example/?id=1' },
    undefined,
    [{ pathname: '/web-view?url=https://a.example/?id=1', params: {} }],
  ],
  ['nothing for a web page', { uri: 'https://example.com' }, undefined, []],
  ['nothing if its screen is shown already', { uri: 'morvelatv://' }, undefined, []],
])('opens %s after a tap', async (_, data, expectedDestination, expectedRoutes) => {
  render(<NotificationsHandlers />)
  emit('tap', tapOn(data))
  expect(destination()).toEqual(expectedDestination)
  expect(await openedRoutes()).toEqual(expectedRoutes)
})

test('reads the link from the payload, where iOS has it', async () => {
  render(<NotificationsHandlers />)
  emit('tap', tapOn({}, { type: 'push', payload: { url: 'morvelatv://more' } }))
  expect(await openedRoutes()).toEqual([{ pathname: '/more', params: {} }])
})

test('ignores taps during onboarding, and taps for a series while a player is open', async () => {
  render(<NotificationsHandlers />)
  showOnboarding(true)
  emit('tap', tapOn({ uri: 'morvelatv://more' }))
  showOnboarding(false)
  store.dispatch(addToNavigationHistory({ pathname: '/playlist', params: {}, at: 0 }))
  emit('tap', tapOn({ uri: 'morvelatv://playlist?slug=another' }))
  expect(await openedRoutes()).toEqual([])
  expect(destination()).toBeUndefined()
  expect(eventNames().at(-1)).toBe('push_notification-ignored_same_screen')
})

test('handles the tap that launched the app once, even if the handlers are mounted again', async () => {
  const launchTap = tapOn({ uri: 'morvelatv://more' })
  window.testDevice = { launchTap } as never
  render(<NotificationsHandlers />).unmount()
  emit('tap', launchTap)
  render(<NotificationsHandlers />)
  emit('tap', launchTap)
  expect(await openedRoutes()).toEqual([{ pathname: '/more', params: {} }])
  expect(eventNames()).toEqual(['push_notification-clicked'])
  emit('tap', { notification: { ...launchTap.notification, date: 2 } })
  expect(eventNames()).toHaveLength(2)
})
