import { QueryClientProvider } from '@tanstack/react-query'
import { act, render, screen } from '@testing-library/react'
import { Provider } from 'react-redux'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { setIsValidDeviceTime } from '@/state/slices/sessionSlice'
import { clearStore } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { i18n } from '@/texts/i18n'
import { CountdownTimer } from './CountdownTimer'
import { DeviceTimeValidator } from './DeviceTimeValidator'
import { startCountdownTimer } from './startCountdownTimer'
import { findCountdownTitleKey } from './useCountdownTitle'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))
jest.mock('@/analytics/sendErrorToSentry', () => ({ sendErrorToSentry: jest.fn() }))

beforeEach(() => {
  jest.useFakeTimers({ now: new Date('2027-03-01T05:00:00') })
  store.dispatch(clearStore())
  queryClient.clear()
  jest.mocked(sendErrorToSentry).mockClear()
})
const pass = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms))

describe('findCountdownTitleKey', () => {
  const morning = 'Free episodes unlock at 7am'
  const evening = 'Free episodes unlock at 7pm'
  const plain = 'Free Episodes Unlock In'
  it.each([
    [undefined, undefined, 5, plain],
    [undefined, '06:30', 1, 'Free Episode Unlocks In'],
    ['unlocking_at_7am', undefined, 5, undefined],
    ['unlocking_at_7am', '06:30', 5, morning],
    ['unlocking_at_7am', '07:59', 1, 'Free episode unlocks at 7am'],
    ['unlocking_at_7am', '08:00', 5, plain],
    ['unlocking_at_7am', '19:15', 5, plain],
    ['unlocking_at_7am_and_7pm', '07:00', 5, morning],
    ['unlocking_at_7am_and_7pm', '19:15', 5, evening],
  ] as const)('returns the title for type %s, end %s and %i episodes', (type, time, count, title) => {
    const endTime = time && new Date(`2027-03-01T${time}:00`)
    const key = findCountdownTitleKey(type, endTime, 'playlist:next_free_episodes_v2_interval')
    expect(key && i18n.t(key, { count })).toBe(title)
  })
})

it('ticks every second, and is right after the phone has slept', async () => {
  render(<CountdownTimer endTime={new Date(Date.now() + 10 * 3_600_000)} />)
  const read = () => screen.getByRole('timer').textContent
  expect(read()).toBe('10:00:00')
  await pass(1000)
  expect(read()).toBe('9:59:59')
  jest.setSystemTime(Date.now() + 8 * 3_600_000)
  await pass(1000)
  expect(read()).toBe('1:59:58')
  jest.setSystemTime(Date.now() + 2 * 3_600_000)
  await pass(1000)
  expect(read()).toBe('0:00:00')
})

describe('startCountdownTimer', () => {
  const end = '2027-03-01T08:00:00.000Z'
  it.each<[string, number, object, boolean | 'fails', string | undefined]>([
    ['stores the end from the response', 201, { countdownExpiresAtISO: end }, true, end],
    ['uses the end of a countdown that is already running', 409, { countdownExpiresAtISO: end }, true, end],
    ['returns false if a running countdown has no end', 409, { countdownExpiresAtISO: '' }, false, undefined],
    ['returns false for an unexpected status', 404, {}, false, undefined],
    ['rejects if the service fails', 500, {}, 'fails', undefined],
  ])('%s', async (_, status, body, result, stored) => {
    window.fetch = jest.fn(async () => Response.json(body, { status })) as unknown as typeof fetch
    const countdownContainerProps = {
      seriesId: 7,
      seriesSlug: 'moonbound_qnv',
      seriesTitle: 'Moonbound',
      branchId: 3,
      branchName: 'original',
      episodeId: 72,
      episodeNumber: 2,
      isUnlocking: false,
      shouldShowNotifyMe: true,
    }
    const start = { countdownContainerProps, clientExpectedEndTime: new Date(), isDevOverride: false }
    expect(await startCountdownTimer(start).catch(() => 'fails')).toEqual(result)
    const reports = jest.mocked(sendErrorToSentry).mock.calls.map(([{ context }]) => context?.extra)
    expect(reports).toEqual(result === 'fails' ? [countdownContainerProps] : [])
    expect(store.getState().seriesProgress[7]?.countdownExpiresAt).toBe(stored)
  })
})

it('applies each response about the device clock, and sends the time of the request', async () => {
  const asked: string[] = []
  window.fetch = jest.fn(async (url: string) => {
    asked.push(new URL(url).searchParams.get('currentDeviceUnixTime') ?? '')
    return Response.json({ isValidDeviceTime: true })
  }) as unknown as typeof fetch
  render(
    <QueryClientProvider client={queryClient}>
      <Provider store={store}>
        <DeviceTimeValidator />
      </Provider>
    </QueryClientProvider>,
  )
  await pass(1000)
  act(() => void store.dispatch(setIsValidDeviceTime(false)))
  const now = Date.now()
  await act(() => queryClient.invalidateQueries(queryKeys.user.validateDeviceTime()))
  await pass(10)
  expect(store.getState().session.isValidDeviceTime).toBe(true)
  expect(asked[1]).toBe(String(now))
})
