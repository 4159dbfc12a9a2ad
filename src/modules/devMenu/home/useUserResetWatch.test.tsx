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
const signInAs = (userId: string) =>
  act(async () => void store.dispatch(setUser({ userId, providerData: [] } as unknown as UserRecord)))

it('reports a new user or the chosen one after a sign-out, but no change without a sign-out', async () => {
  const titles = () => jest.mocked(alert).mock.calls.map(([title]) => title)
  await signInAs('first')
  renderHook(() => useUserResetWatch(() => {}), { wrapper })
  await signInAs('second')
  expect(titles()).toEqual([])

  await act(async () => void store.dispatch(clearStore()))
  await signInAs('third')
  expect(titles()).toEqual(['User data cleared!'])

  await act(async () => void store.dispatch(clearStore()))
  await act(async () => void store.dispatch(setUserIdManuallyChangedTo('fourth')))
  // Simulates `restoreUser`, which removes the chosen id before the user has signed in.
  await act(async () => void store.dispatch(setUserIdManuallyChangedTo(undefined)))
  await signInAs('fourth')
  expect(titles()).toEqual(['User data cleared!', 'You have hacked into an existing user'])

  await secureStorage.save('userIdManuallyChangedTo', 'fifth')
  await act(async () => void store.dispatch(clearStore()))
  await signInAs('fifth')
  expect(titles().at(-1)).toBe('You have hacked into an existing user')
  expect(await secureStorage.get('userIdManuallyChangedTo')).toBeUndefined()
})
