import { render, screen } from '@testing-library/react'
import { Provider } from 'react-redux'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { setUser, type UserRecord } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { More } from './More'

jest.mock('expo-router', () => ({ router: {}, useFocusEffect: () => {} }))
jest.mock('react-native-safe-area-context', () => ({ useSafeAreaInsets: () => ({ top: 0 }) }))
jest.mock('@/modules/coins', () => ({ WalletPreview: () => null }))
jest.mock('@/flags/useSafeABTest', () => ({ useSafeABTest: () => ({ isVariant: false }) }))
jest.mock('@/flags/useSafeFlag', () => ({ useSafeFlag: (name: string) => mockFlags.includes(name) }))
let mockFlags: string[]

const show = () =>
  render(
    <Provider store={store}>
      <More />
    </Provider>,
  )

const both = ['featureCreateAccount', 'featureDeleteAccount']

test.each([
  { viewer: 'an anonymous viewer', providerData: [], flags: both, offered: ['Sign In'] },
  { viewer: 'an anonymous viewer', providerData: [], flags: ['featureDeleteAccount'], offered: [] },
  { viewer: 'an account', providerData: [{}], flags: both, offered: ['Delete Account', 'Sign Out'] },
  { viewer: 'an account', providerData: [{}], flags: [], offered: ['Sign Out'] },
])('shows the buttons $offered for $viewer with the flags $flags', ({ providerData, flags, offered }) => {
  mockFlags = flags
  store.dispatch(setUser({ userId: 'anna', providerData } as unknown as UserRecord))
  show()
  const names = ['Delete Account', 'Sign In', 'Sign Out']
  expect(names.filter((name) => screen.queryByRole('button', { name }))).toEqual(offered)
})

it('marks the balance as outdated when the viewer returns to the app', () => {
  mockFlags = []
  store.dispatch(setUser({ userId: 'anna' } as UserRecord))
  const { queryKey } = queryKeys.wallet.get('anna')
  queryClient.setQueryData(queryKey, {})
  show()
  for (const state of ['hidden', 'visible'] as const) {
    expect(queryClient.getQueryState(queryKey)?.isInvalidated).toBe(false)
    jest.spyOn(document, 'visibilityState', 'get').mockReturnValue(state)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  expect(queryClient.getQueryState(queryKey)?.isInvalidated).toBe(true)
})
