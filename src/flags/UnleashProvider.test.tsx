import type { UnknownAction } from '@reduxjs/toolkit'
import { act, renderHook } from '@testing-library/react'
import type { PropsWithChildren } from 'react'
import { Provider } from 'react-redux'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { setLanguage } from '@/state/slices/persistedLocalDataSlice'
import { addToSessionDeeplinks } from '@/state/slices/sessionSlice'
import { setDbMetadata, setUser, type UserRecord, viewerChanged } from '@/state/slices/userSlice'
import { storageInstance } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { UnleashProvider } from './UnleashProvider'
import { useCurrentLanguage } from './useCurrentLanguage'
import { useSafeABTest } from './useSafeABTest'
import { useSafeFlag } from './useSafeFlag'

jest.mock('@/analytics/sendErrorToSentry')
jest.mock('@/analytics/trackInfo')
jest.mock('@/state/dataOwner', () => ({
  ...jest.requireActual('@/state/dataOwner'),
  getDataOwnerId: () => 'u1',
}))

const toggle = (name: string, variant = 'default') => ({
  name,
  enabled: true,
  impressionData: false,
  variant: { name: variant, enabled: true },
})

const requests: URL[] = []
let respond: () => Response

const respondWith = (...toggles: object[]) => {
  respond = () => Response.json({ toggles })
}

const wrapper = ({ children }: PropsWithChildren) => (
  <Provider store={store}>
    <UnleashProvider>{children}</UnleashProvider>
  </Provider>
)

const dispatch = (action: UnknownAction) => act(() => void store.dispatch(action))
const pass = (time: number) => act(() => jest.advanceTimersByTimeAsync(time))

beforeAll(() => {
  jest.useFakeTimers()
  window.fetch = jest.fn(async (url: string) => {
    if (!url.endsWith('/metrics')) requests.push(new URL(url))
    return respond()
  }) as unknown as typeof fetch
})
afterAll(() => jest.useRealTimers())

// One long test, because the app creates only one flag client.
it('requests the flags when the properties of the viewer are complete, and again when they change', async () => {
  storageInstance.set('repo', JSON.stringify([toggle('featureSpanishFromLatinAmerica')]))
  store.dispatch(setLanguage('es-419'))
  respondWith(toggle('testForYouPage', 'with_page'))

  const { result } = renderHook(
    () => ({ language: useCurrentLanguage(), forYou: useSafeABTest('testForYouPage') }),
    { wrapper },
  )
  const storedState = { language: 'es-419', forYou: { isReady: true, isVariant: false } }
  expect(result.current).toMatchObject(storedState)
  dispatch(setUser({ userId: 'u1' } as UserRecord))
  await pass(2000)
  expect(requests).toEqual([])
  expect(JSON.parse(storageInstance.getString('repo') ?? '')).toHaveLength(1)

  dispatch(setDbMetadata({ createdAt: '2024-01-31T21:05:09.123Z' }))
  await pass(300)
  expect(requests).toHaveLength(1)
  expect(requests[0]?.pathname).toBe('/api/frontend')
  expect(Object.fromEntries(requests[0]?.searchParams ?? [])).toMatchObject({
    userId: 'u1',
    'properties[userCreationDate_YYYYMMDDhhmmss]': '20240131210509',
    'properties[language]': 'es-419',
    'properties[acquisitionType]': 'organic',
    'properties[os]': 'web',
  })
  expect(result.current).toMatchObject(storedState)
  expect(storageInstance.getString('repo')).toContain('with_page')
  expect(store.getState().onboarding.hasUnleashStarted).toBe(true)

  // The new variant is neither applied nor tracked until the app moves to the background.
  expect(trackInfo).not.toHaveBeenCalled()
  const visibility = jest.spyOn(document, 'visibilityState', 'get').mockReturnValue('hidden')
  act(() => void document.dispatchEvent(new Event('visibilitychange')))
  visibility.mockRestore()
  act(() => void document.dispatchEvent(new Event('visibilitychange')))
  expect(result.current.forYou).toMatchObject({ isVariant: true })
  const assignment = { testKey: 'testForYouPage', testVariant: 'with_page', variant: 'with_page' }
  expect(jest.mocked(trackInfo).mock.calls).toEqual([
    ['User assigned to AB test', assignment],
    ['User entered AB test', { ...assignment, client: 'morvelatv_app' }],
  ])

  dispatch(addToSessionDeeplinks({ isFirstSession: true, isMarketing: true }))
  dispatch(setLanguage('de'))
  await pass(300)
  dispatch(setLanguage('de'))
  await pass(1000)
  expect(requests).toHaveLength(2)
  expect(requests[1]?.searchParams.get('properties[language]')).toBe('de')
  expect(requests[1]?.searchParams.get('properties[acquisitionType]')).toBe('campaign')

  await pass(60_000)
  expect(requests).toHaveLength(3)

  // After another viewer has signed in, no flags are requested until the viewer's creation date is known.
  jest.mocked(trackInfo).mockClear()
  respondWith(toggle('testForYouPage', 'with_page'), toggle('universalControl'))
  dispatch(viewerChanged())
  dispatch(setUser({ userId: 'u2' } as UserRecord))
  await pass(2000)
  expect(requests).toHaveLength(3)
  dispatch(setDbMetadata({ createdAt: '2024-02-01T21:05:09.123Z' }))
  await pass(300)
  expect(requests[3]?.searchParams.get('userId')).toBe('u2')
  expect(result.current.forYou).toMatchObject({ isVariant: false, isUniversalControl: true })
  expect(trackInfo).toHaveBeenCalledWith('universal_control-assigned')
})

/** Signs in a viewer without stored flags, so the new flags are applied immediately. */
async function signInWithFlags(userId: string, ...toggles: object[]) {
  respondWith(...toggles)
  renderHook(() => {}, { wrapper })
  dispatch(setUser({ userId } as UserRecord))
  await pass(300)
}

it.each(['<html>Welcome to our hotel</html>', 'null', '[]', '{}', '{"toggles":null}', '{"toggles":[5]}'])(
  'keeps the current flags after the invalid response %s',
  async (text) => {
    jest.spyOn(console, 'error').mockImplementation()
    await signInWithFlags(`after ${text}`, toggle('testForYouPage', 'with_page'))
    respond = () => new Response(text)
    await pass(60_000)
    const { result } = renderHook(() => useSafeABTest('testForYouPage').isVariant, { wrapper })
    expect(result.current).toBe(true)
    expect(storageInstance.getString('repo')).toContain('with_page')
  },
)

it('accepts flags without a variant', async () => {
  await signInWithFlags(
    'u3',
    { name: 'featureSpanishFromLatinAmerica', enabled: true },
    { name: 'testForYouPage', enabled: true },
  )
  const { result } = renderHook(
    () => [useSafeFlag('featureSpanishFromLatinAmerica'), useSafeABTest('testForYouPage').variantName],
    { wrapper },
  )
  expect(result.current).toEqual([true, 'disabled'])
})

it('reports the original error of a failed request, by which lost connections are recognized', async () => {
  jest.spyOn(console, 'error').mockImplementation()
  jest.mocked(sendErrorToSentry).mockClear()
  const error = new TypeError('Failed to fetch')
  respond = () => {
    throw error
  }
  await pass(120_000)
  const reports = jest.mocked(sendErrorToSentry).mock.calls.map(([report]) => report)
  expect(reports.every((report) => report.error === error)).toBe(true)
  expect(reports.filter(({ name }) => name === 'UnleashEventManager: Flags Ready Error')).toHaveLength(1)
  expect(JSON.stringify(reports)).not.toContain('clientKey')
})
