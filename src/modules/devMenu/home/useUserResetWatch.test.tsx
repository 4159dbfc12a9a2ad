import { act, renderHook } from '@testing-library/react'
import type { PropsWithChildren } from 'react'
import { Provider } from 'react-redux'
import { alert } from '@/platform/ui/dialogs'
import { setUserIdManuallyChangedTo } from '@/state/slices/persistedLocalDataSlice'
import { clearStore, setUser, type UserRecord } from '@/state/slices/userSlice'
import { secureStorage } from '@/state/storage/secureStorage'
import { store } from '@/state/store'
import { useUserResetWatch } from './useUserResetWatch'

jest.mock('@/platform/ui/dialogs', () => ({ alert: jest.fn() }))

const wrapper = ({ children }: PropsWithChildren) => <Provider store={store}>{children}</Provider>
const become = (userId: string) =>
  act(async () => void store.dispatch(setUser({ userId, providerData: [] } as unknown as UserRecord)))

it('tells a new user from one of the tester’s choice, and none that just follows another', async () => {
  const titles = () => jest.mocked(alert).mock.calls.map(([title]) => title)
  await become('first')
  renderHook(() => useUserResetWatch(() => {}), { wrapper })
  await become('second')
  expect(titles()).toEqual([])

  await act(async () => void store.dispatch(clearStore()))
  await become('third')
  expect(titles()).toEqual(['User data cleared!'])

  await act(async () => void store.dispatch(clearStore()))
  await act(async () => void store.dispatch(setUserIdManuallyChangedTo('fourth')))
  // As a restore does as soon as the provider has accepted the sign-in.
  await act(async () => void store.dispatch(setUserIdManuallyChangedTo(undefined)))
  await become('fourth')
  expect(titles()).toEqual(['User data cleared!', 'You have hacked into an existing user'])

  await secureStorage.save('userIdManuallyChangedTo', 'fifth')
  await act(async () => void store.dispatch(clearStore()))
  await become('fifth')
  expect(titles().at(-1)).toBe('You have hacked into an existing user')
  expect(await secureStorage.get('userIdManuallyChangedTo')).toBeUndefined()
})
