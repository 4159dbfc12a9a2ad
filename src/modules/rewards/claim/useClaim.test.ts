import { act, renderHook } from '@testing-library/react'
import { createElement, type PropsWithChildren, StrictMode } from 'react'
import { Provider } from 'react-redux'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { finalizeAppStartup } from '@/state/slices/sessionSlice'
import { setUser } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { useClaim } from './useClaim'

jest.mock('@/client/serviceClient', () => ({
  api: { v2: { reward: { claimReward: { mutate: jest.fn() } } } },
}))
jest.mock('@/client/queryClient', () => ({ queryClient: { invalidateQueries: jest.fn() } }))

const signIn = (userId: string) => store.dispatch(setUser({ userId } as Parameters<typeof setUser>[0]))
const wrapper = ({ children }: PropsWithChildren) =>
  createElement(StrictMode, null, createElement(Provider, { store, children }))

it('claims once for each viewer, and returns the result of the latest one', async () => {
  const resolvers: ((response: object) => void)[] = []
  const mutate = jest.mocked(api.v2.reward.claimReward.mutate)
  mutate.mockImplementation(() => new Promise((resolve) => resolvers.push(resolve as () => void)))
  const leave = jest.fn()
  const { result, rerender, unmount } = renderHook(() => useClaim('gift', leave), { wrapper })
  expect(mutate).not.toHaveBeenCalled()

  const start = (isAppReady: boolean) =>
    act(() => void store.dispatch(finalizeAppStartup({ isAppReady, shouldShowOnboarding: false })))
  start(true)
  expect(mutate).not.toHaveBeenCalled()
  act(() => void signIn('first'))
  start(false)
  start(true)
  rerender()
  expect(mutate).toHaveBeenCalledTimes(1)
  act(() => void signIn('second'))
  expect(mutate).toHaveBeenCalledTimes(2)

  const respond = (index: number, coinsAdded: number) =>
    act(async () => resolvers[index]?.({ status: 200, body: { coinsAdded, content: {} } }))
  await respond(1, 25)
  await respond(0, 0)
  expect(result.current?.coinsAdded).toBe(25)
  expect(queryClient.invalidateQueries).toHaveBeenCalledWith(queryKeys.wallet.get('second'))

  act(() => void signIn('third'))
  unmount()
  await act(async () => resolvers[2]?.({ status: 404 }))
  expect(leave).not.toHaveBeenCalled()
})
