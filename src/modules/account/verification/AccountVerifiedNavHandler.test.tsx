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
    mockRerender = jest.requireActual<typeof import('react')>('react').useReducer((count) => count + 1, 0)[1]
    return { isVariant: mockIsVariant }
  },
}))
let mockRerender: () => void
let mockPathname: string
let mockIsVariant: boolean

const minute = 60_000
const sheet = '/account-verified'
const navigation: unknown[] = []

beforeEach(() => {
  jest.useFakeTimers()
  mockPathname = '/more'
  mockIsVariant = true
  navigation.length = 0
  jest.mocked(router.push).mockImplementation((path) => void navigation.push(path))
  jest.mocked(router.back).mockImplementation(() => void navigation.push('back'))
  localStorage.save('accountVerifiedModalShownToUserIds', ['other'])
  store.dispatch(clearStore())
  store.dispatch(setUser({ userId: 'anna' } as UserRecord))
  render(
    <Provider store={store}>
      <AccountVerifiedNavHandler />
    </Provider>,
  )
})

/** Applies the change, and waits until the sheet has had time to open. */
async function afterwards(change: () => void) {
  act(change)
  await act(() => jest.advanceTimersByTimeAsync(1000))
}

const verify = (minutesAgo = 0) =>
  afterwards(() => {
    const emailVerifiedAt = new Date(Date.now() - minutesAgo * minute).toISOString()
    store.dispatch(setDbMetadata({ emailVerifiedAt }))
  })

test('opens the sheet once if the address was verified less than 15 minutes ago', async () => {
  await verify(14.9)
  await verify(14.9)
  expect(navigation).toEqual([sheet])
  expect(localStorage.get('accountVerifiedModalShownToUserIds')).toEqual(['other', 'anna'])
})

test('closes the screen that asks for the verification first', async () => {
  mockPathname = '/verify-email'
  await verify()
  expect(navigation).toEqual(['back', sheet])
})

test.each([
  { situation: 'the address was verified 15 minutes ago', minutesAgo: 15 },
  { situation: 'the viewer is not in the variant of the A/B test', isVariant: false },
  { situation: 'the viewer has seen it before', shownTo: ['anna'] },
])('does not open the sheet if $situation', async ({ minutesAgo, isVariant = true, shownTo }) => {
  mockIsVariant = isVariant
  if (shownTo) localStorage.save('accountVerifiedModalShownToUserIds', shownTo)
  await verify(minutesAgo)
  expect(navigation).toEqual([])
})

test('waits until the sign-in screen has closed', async () => {
  mockPathname = '/sign-in'
  await verify()
  expect(navigation).toEqual([])
  mockPathname = '/more'
  await afterwards(mockRerender)
  expect(navigation).toEqual([sheet])
})

test('does not open the sheet if the variant is only assigned 40 minutes after the verification', async () => {
  mockIsVariant = false
  await verify()
  jest.setSystemTime(Date.now() + 40 * minute)
  mockIsVariant = true
  await afterwards(mockRerender)
  expect(navigation).toEqual([])
})
