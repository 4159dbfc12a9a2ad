import { act, render } from '@testing-library/react'
import { router } from 'expo-router'
import { Provider } from 'react-redux'
import { clearStore, setDbMetadata, setUser, type UserRecord } from '@/state/slices/userSlice'
import { localStorage } from '@/state/storage/localStorage'
import { store } from '@/state/store'
import { AccountVerifiedNavHandler } from './AccountVerifiedNavHandler'

jest.mock('expo-router', () => ({
  router: { push: jest.fn(), back: jest.fn() },
  usePathname: () => mockPathname,
}))
jest.mock('@/flags/useSafeABTest', () => ({
  useSafeABTest: () => {
    mockTellTest = jest.requireActual<typeof import('react')>('react').useReducer((count) => count + 1, 0)[1]
    return { isVariant: mockIsVariant }
  },
}))
let mockTellTest: () => void
let mockPathname: string
let mockIsVariant: boolean

const minute = 60_000
const congratulated = '/account-verified'

test.each([
  { case: 'just now', minutes: 0, moves: [congratulated] },
  { case: 'a moment less than 15 minutes ago', minutes: 14.99, moves: [congratulated] },
  { case: '15 minutes ago', minutes: 15, moves: [] },
  { case: 'never', minutes: undefined, moves: [] },
  { case: 'just now, outside the test', minutes: 0, isVariant: false, moves: [] },
  { case: 'just now, and told before', minutes: 0, shownTo: ['anna'], moves: [] },
  {
    case: 'while it was asked for',
    minutes: 1,
    pathname: '/verify-email',
    moves: ['back', congratulated],
  },
])('an address verified $case leads to $moves', async (given) => {
  jest.useFakeTimers()
  mockPathname = given.pathname ?? '/more'
  mockIsVariant = given.isVariant ?? true
  localStorage.save('accountVerifiedModalShownToUserIds', given.shownTo ?? ['other'])
  const moves: unknown[] = []
  jest.mocked(router.push).mockImplementation((path) => void moves.push(path))
  jest.mocked(router.back).mockImplementation(() => void moves.push('back'))
  store.dispatch(clearStore())
  store.dispatch(setUser({ userId: 'anna' } as UserRecord))
  const view = render(
    <Provider store={store}>
      <AccountVerifiedNavHandler />
    </Provider>,
  )
  const tell = () =>
    act(async () => {
      const emailVerifiedAt =
        given.minutes === undefined ? null : new Date(Date.now() - given.minutes * minute).toISOString()
      store.dispatch(setDbMetadata({ emailVerifiedAt }))
      await jest.advanceTimersByTimeAsync(100)
    })
  await tell()
  await tell()
  expect(moves).toEqual(given.moves)
  expect(localStorage.get('accountVerifiedModalShownToUserIds')).toEqual(
    given.shownTo ?? (given.moves.length > 0 ? ['other', 'anna'] : ['other']),
  )
  view.unmount()
})

test('waits until sign-in has closed', async () => {
  jest.useFakeTimers()
  mockPathname = '/sign-in'
  mockIsVariant = true
  localStorage.save('accountVerifiedModalShownToUserIds', [])
  jest.mocked(router.push).mockClear()
  store.dispatch(setUser({ userId: 'anna' } as UserRecord))
  store.dispatch(setDbMetadata({ emailVerifiedAt: new Date().toISOString() }))
  const view = render(
    <Provider store={store}>
      <AccountVerifiedNavHandler />
    </Provider>,
  )
  const pass = () => act(() => jest.advanceTimersByTimeAsync(1000))
  await pass()
  expect(router.push).not.toHaveBeenCalled()
  mockPathname = '/more'
  act(mockTellTest)
  await pass()
  expect(router.push).toHaveBeenCalledWith(congratulated)
  view.unmount()
})

test('an arm of the test that comes 40 minutes after the news opens nothing', async () => {
  jest.useFakeTimers()
  mockPathname = '/more'
  mockIsVariant = false
  localStorage.save('accountVerifiedModalShownToUserIds', [])
  jest.mocked(router.push).mockClear()
  store.dispatch(setUser({ userId: 'anna' } as UserRecord))
  store.dispatch(setDbMetadata({ emailVerifiedAt: new Date().toISOString() }))
  const view = render(
    <Provider store={store}>
      <AccountVerifiedNavHandler />
    </Provider>,
  )
  jest.setSystemTime(Date.now() + 40 * minute)
  mockIsVariant = true
  act(mockTellTest)
  expect(router.push).not.toHaveBeenCalled()
  view.unmount()
})
