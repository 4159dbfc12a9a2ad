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

const happen = (name: 'push' | 'tap', detail: object) =>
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

const pushed = async () => {
  await jest.runAllTimersAsync()
  return jest.mocked(router.push).mock.calls.map(([href]) => href)
}
const hop = () => store.getState().session.deeplinkNavigation

test('a push whose text is in the message alone is posted anew, and drawn', () => {
  const shown: NotificationRequest[] = []
  const watch = (event: Event) => {
    const notification = (event as CustomEvent<NotificationRequest>).detail
    if (isShownInForeground(notification)) shown.push(notification)
  }
  window.addEventListener('device-push', watch)
  render(<NotificationsHandlers />)
  const remoteMessage = { notification: { title: 'New episode', body: 'Now' }, data: { uri: 'morvelatv://' } }
  happen('push', { identifier: 'p1', content: {}, trigger: { type: 'push', remoteMessage } })
  expect(shown).toEqual([
    {
      identifier: 'p1',
      content: { title: 'New episode', body: 'Now', data: { uri: 'morvelatv://' } },
      trigger: null,
    },
  ])
  expect(eventNames()).toEqual(['push_notification-received'])
  expect(localStorage.get('locallyScheduledNotificationIdentifier')).toBeUndefined()

  const textless = { notification: { title: 'New episode' } }
  happen('push', { identifier: 'p2', content: {}, trigger: { type: 'push', remoteMessage: textless } })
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
    'to a series and episode',
    { uri: 'morvelatv://playlist?seriesId=12&episodeNumber=3' },
    series({ seriesId: '12', episodeNumber: '3' }),
    [],
  ],
  [
    'on by escaped parameters',
    { uri: 'morvelatv://playlist?slug=a\\u0026episodeNumber=3' },
    series({ slug: 'a', episodeNumber: '3' }),
    [],
  ],
  [
    'to the route rather than the link',
    { route: 'morvelatv://sign-in', uri: 'morvelatv://more' },
    undefined,
    [{ pathname: '/sign-in', params: {} }],
  ],
  [
    'to a page with its query',
    { uri: 'morvelatv://more/wallet?tab=1' },
    undefined,
    [{ pathname: '/more/wallet', params: { tab: '1' } }],
  ],
  ['to no page of the web', { uri: 'https://example.com' }, undefined, []],
  ['nowhere from the screen that it names', { uri: 'morvelatv://' }, undefined, []],
])('a tap leads %s', async (_, data, expectedHop, expectedRoutes) => {
  render(<NotificationsHandlers />)
  happen('tap', tapOn(data))
  expect(hop()).toEqual(expectedHop)
  expect(await pushed()).toEqual(expectedRoutes)
})

test('an iPhone tells the link beside the content', async () => {
  render(<NotificationsHandlers />)
  happen('tap', tapOn({}, { type: 'push', payload: { url: 'morvelatv://more' } }))
  expect(await pushed()).toEqual([{ pathname: '/more', params: {} }])
})

test('taps lead nowhere during the first run, nor away from the player to another series', async () => {
  render(<NotificationsHandlers />)
  showOnboarding(true)
  happen('tap', tapOn({ uri: 'morvelatv://more' }))
  showOnboarding(false)
  store.dispatch(addToNavigationHistory({ pathname: '/playlist', params: {}, at: 0 }))
  happen('tap', tapOn({ uri: 'morvelatv://playlist?slug=another' }))
  expect(await pushed()).toEqual([])
  expect(hop()).toBeUndefined()
  expect(eventNames().at(-1)).toBe('push_notification-ignored_same_screen')
})

test('the tap that launched the app counts once, also when the app starts anew inside', async () => {
  const launchTap = tapOn({ uri: 'morvelatv://more' })
  window.testDevice = { launchTap } as never
  render(<NotificationsHandlers />).unmount()
  happen('tap', launchTap)
  render(<NotificationsHandlers />)
  happen('tap', launchTap)
  expect(await pushed()).toEqual([{ pathname: '/more', params: {} }])
  expect(eventNames()).toEqual(['push_notification-clicked'])
  happen('tap', { notification: { ...launchTap.notification, date: 2 } })
  expect(eventNames()).toHaveLength(2)
})
