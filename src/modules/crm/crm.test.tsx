import { act, render } from '@testing-library/react'
import { Provider } from 'react-redux'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { expectFirstScreen } from '@/platform/launch/firstScreen'
import * as sdk from '@/platform/services/crmSdk'
import { setNetworkState } from '@/state/slices/networkSlice'
import { everythingAllowed, markAsInitialized } from '@/state/slices/oneTrustSlice'
import { addToNavigationHistory } from '@/state/slices/sessionSlice'
import { setUser, type UserRecord } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { IterableActivityUpdater } from './IterableActivityUpdater'
import { isCrmBackendControlGroup } from './isCrmBackendControlGroup'
import { fetchInAppMessages, makeIterableRequest } from './iterableApi'
import { IterableInitializer, iterableInitializer } from './iterableInitializer'
import { sendEvent, updateUserProfile } from './sendToCrm'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))
jest.mock('@/analytics/sendErrorToSentry', () => ({ sendErrorToSentry: jest.fn() }))
jest.mock('@/platform/services/crmSdk')

const phone = jest.mocked(sdk)
const requests: { path: string; body?: Record<string, unknown> }[] = []
let respond: () => Response

beforeEach(() => {
  // Call this before `hasCrmSdk` is mocked, so that only the instances of the tests start the SDK.
  iterableInitializer.setTrackingEnabled(true)
  jest.clearAllMocks()
  phone.hasCrmSdk.mockReturnValue(true)
  phone.startCrmSdk.mockResolvedValue()
  expectFirstScreen()
  requests.length = 0
  respond = () => Response.json({ success: true })
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url, init) => {
    const body = init?.body && JSON.parse(String(init.body))
    requests.push({ path: String(url).replace(/^.*\/api/, ''), body })
    return respond()
  })
  store.dispatch(setNetworkState({ isConnected: true, isInternetReachable: true }))
})

const reports = () =>
  jest.mocked(sendErrorToSentry).mock.calls.map(([{ name, error }]) => [name, (error as Error).message])

test.each([
  ['u17', true],
  ['u1', false],
])('puts viewer %s into the control group: %s', (userId, isIn) =>
  expect(isCrmBackendControlGroup(userId)).toBe(isIn),
)

test('starts the SDK once for overlapping calls, and then passes it the latest viewer', async () => {
  const crm = new IterableInitializer()
  crm.applyUserDataForTracking('anna')
  const starts = [crm.init(), crm.init()]
  crm.applyUserDataForTracking('ben')
  expect(phone.setCrmUser).not.toHaveBeenCalled()
  await Promise.all(starts)
  expect(phone.startCrmSdk).toHaveBeenCalledTimes(1)
  crm.disableDevice()
  expect(phone.setCrmUser.mock.calls).toEqual([['ben'], [null]])
})

test('reports a failed start, and tries again at the next call', async () => {
  phone.startCrmSdk.mockRejectedValueOnce(new Error('no'))
  const crm = new IterableInitializer()
  await crm.init()
  expect(reports()).toEqual([['IterableInitError', 'no']])
  await crm.init()
  expect(phone.startCrmSdk).toHaveBeenCalledTimes(2)
})

test('starts the SDK without consent, but sends nothing', async () => {
  const crm = new IterableInitializer()
  await crm.init()
  expect(phone.startCrmSdk).toHaveBeenCalled()
  expect(crm.getIsTrackingActive()).toBe(false)

  iterableInitializer.setTrackingEnabled(false)
  await Promise.all([
    sendEvent({ eventName: 'appLaunch' }),
    updateUserProfile({}),
    fetchInAppMessages('anna'),
  ])
  expect(requests).toEqual([])
})

test('sends each launch and screen, but the installation only once', async () => {
  store.dispatch(setUser({ userId: 'u17', email: null } as UserRecord))
  const start = () =>
    render(
      <Provider store={store}>
        <IterableActivityUpdater />
      </Provider>,
    )
  const { unmount } = start()
  expect(requests).toEqual([])
  // The app sends nothing to the CRM until the consent service has started, so simulate its start.
  await act(async () => {
    store.dispatch(markAsInitialized({ preferences: everythingAllowed, shouldShowBanner: false }))
  })
  await act(async () => {
    store.dispatch(addToNavigationHistory({ pathname: '/more', params: {}, at: 0 }))
  })
  unmount()
  await act(async () => void start())
  expect(requests.flatMap(({ body }) => body?.eventName ?? [])).toEqual([
    'appLaunch',
    'firstInstall',
    'appLaunch',
  ])
  const profiles = requests.flatMap(({ body }) => (body?.eventName ? [] : body?.dataFields))
  expect(profiles).toMatchObject([
    { userId: 'u17', email: '', isCrmBackendControlGroup: true, emailVerified: false },
    { lastScreenString: '/more', lastActive: expect.any(String) },
    { lastScreenString: '/more' },
  ])
})

const response = (body: string | null, status: number) => () => new Response(body, { status })

test.each<[string, () => Response, unknown, string | null]>([
  ['a JSON object', response('{"a":1}', 200), { a: 1 }, null],
  ['a plain string', response('fine', 200), 'fine', null],
  ['an empty response', response(null, 204), {}, null],
  ['null for an unknown viewer', response('{"msg":"No user exists with id 1"}', 400), null, null],
  ['null for an error with a message', response('{"msg":"Bad key"}', 401), null, '[401]: Bad key'],
  ['null for an error without a message', response('{}', 500), null, '[500]: An unknown error occurred.'],
  ['null for an error page', response('<html>', 502), null, '[502]: Parsing JSON failed'],
])('returns %s', async (_, respondWith, expected, failure) => {
  respond = respondWith
  expect(await makeIterableRequest('/x', 'GET')).toEqual(expected)
  expect(reports()).toEqual(failure ? [['IterableAPIError', failure]] : [])
})

test('ignores malformed in-app messages, and sends no request while offline', async () => {
  respond = () =>
    Response.json({ inAppMessages: [{ messageId: 'a' }, { messageId: 'b', content: { html: '' } }] })
  expect(await fetchInAppMessages('anna')).toEqual([{ messageId: 'b', content: { html: '' } }])
  expect(requests).toEqual([{ path: '/inApp/getMessages?userId=anna&count=1' }])

  store.dispatch(setNetworkState({ isInternetReachable: false }))
  expect(await fetchInAppMessages('anna')).toEqual([])
  expect(requests).toHaveLength(1)
})
