import { QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, screen } from '@testing-library/react'
import type { ComponentProps } from 'react'
import { Provider } from 'react-redux'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { updateUserProfile } from '@/modules/crm'
import { alert } from '@/platform/ui/dialogs'
import { setUser } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { Balance } from './Balance'

jest.mock('@/modules/crm', () => ({ updateUserProfile: jest.fn() }))
jest.mock('@/platform/ui/dialogs', () => ({ alert: jest.fn() }))
jest.mock('@/flags/useSafeABTest', () => ({ useSafeABTest: () => ({ payload: { enabled: mockIsInTest } }) }))
let mockIsInTest = false
let wallet: object | undefined

beforeEach(() => {
  jest.useFakeTimers()
  jest.mocked(updateUserProfile).mockClear()
  mockIsInTest = false
  queryClient.clear()
  store.dispatch(setUser({ userId: 'viewer' } as Parameters<typeof setUser>[0]))
  window.fetch = jest.fn(async () =>
    Response.json(wallet ?? {}, { status: wallet ? 200 : 500 }),
  ) as unknown as typeof fetch
})
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))
async function show(props: ComponentProps<typeof Balance> = {}) {
  const view = render(
    <QueryClientProvider client={queryClient}>
      <Provider store={store}>
        <Balance {...props} />
      </Provider>
    </QueryClientProvider>,
  )
  await pass(10)
  return view
}
const sentBalances = () => jest.mocked(updateUserProfile).mock.calls.map(([{ coinsBalance }]) => coinsBalance)

it.each([
  [{ coinsBalance: 120, bonus: 30 }, undefined, false, '150'],
  [{ coinsBalance: 120, bonus: 30 }, 'coins', false, '120'],
  [{ coinsBalance: 120 }, 'bonus', false, '0'],
  [{ coinsBalance: 1_234_567 }, undefined, false, '1,234,567'],
  [{ coinsBalance: 120, bonus: 30 }, undefined, true, '3 Episodes'],
  [{ coinsBalance: 99 }, undefined, true, '1 Episode'],
  [{ coinsBalance: 120, bonus: 30 }, 'bonus', true, ''],
  [undefined, undefined, false, '–'],
] as const)('formats %j (only %s, as episodes: %s) as "%s"', async (response, showOnly, isInTest, text) => {
  wallet = response
  mockIsInTest = isInTest
  const { container } = await show({ showOnly })
  expect(container.textContent).toBe(text)
})

it('shows coins and rewards separately after a long press', async () => {
  wallet = { coinsBalance: 120, bonus: 30 }
  await show()
  fireEvent.mouseDown(screen.getByRole('button'))
  await pass(1000)
  expect(alert).toHaveBeenCalledWith('Balance', '120 Coins\n30 Rewards', [{ text: 'OK' }], {
    isCancelable: true,
  })
})

it('updates the CRM profile once the balance has loaded, and at most once per interval', async () => {
  wallet = undefined
  const { unmount } = await show()
  const change = (coinsBalance: number) =>
    act(() =>
      queryClient.setQueryData(queryKeys.wallet.get('viewer').queryKey, {
        status: 200,
        body: { coinsBalance },
      }),
    )
  expect(sentBalances()).toEqual([])
  for (const coins of [120, 90, 60]) {
    change(coins)
    await pass(1000)
  }
  expect(sentBalances()).toEqual([120])
  await pass(10_000)
  expect(sentBalances()).toEqual([120, 60])
  change(30)
  await pass(10)
  unmount()
  await pass(20_000)
  expect(sentBalances()).toEqual([120, 60])
})
