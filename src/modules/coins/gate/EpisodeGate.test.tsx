import { QueryClientProvider, useQuery } from '@tanstack/react-query'
import { act, fireEvent, render, screen } from '@testing-library/react'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'
import { Provider } from 'react-redux'
import { trackInfo } from '@/analytics/trackInfo'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import type { PlaylistEpisode, SeriesPlaylist } from '@/contract/records/playlist'
import type { SeriesProgress } from '@/contract/records/progress'
import { refreshSeriesProgress } from '@/modules/series'
import { alert } from '@/platform/ui/dialogs'
import { addEpisodeUnlockedInCurrentSession } from '@/state/slices/playlistSlice'
import {
  replaceLocalSeriesProgress,
  updateAutoUnlock,
  updateCountdownExpiresAt,
} from '@/state/slices/seriesProgressSlice'
import { setIsValidDeviceTime } from '@/state/slices/sessionSlice'
import { clearStore, setUser } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { EpisodeGate } from './EpisodeGate'

jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))
jest.mock('@/analytics/sendErrorToSentry', () => ({ sendErrorToSentry: jest.fn() }))
jest.mock('expo-router', () => ({ router: {}, useIsFocused: () => mockIsPlayerInFront }))
let mockIsPlayerInFront = true
jest.mock('@/platform/ui/dialogs', () => ({ alert: jest.fn() }))
jest.mock('@/flags/useSafeABTest', () => ({
  useSafeABTest: (name: string) => ({ payload: mockTests[name], isVariant: false }),
}))
let mockTests: Record<string, object>

/** The state of the fake service. `open` lists the numbers of the unlocked episodes. */
let service: {
  coins: number
  bonus: number
  cost: number
  open: number[]
  isWalletBroken?: boolean
  isPlaylistBroken?: boolean
  isAutoUnlock?: boolean
  /** The end of the countdown, which the service judges by its own clock. */
  countdownEnd?: number
  /** How far the clock of the device is ahead. */
  clockLead?: number
}
/** Responses to the next unlock requests. Once the list is empty, the fake service responds as usual. */
let faults: ([status: number, body: object] | 'offline' | 'response lost')[]
let unlocks: Record<string, unknown>[]

const readPlaylist = (): SeriesPlaylist => ({
  branchData: { id: 3, name: 'original' },
  totalEpisodesPublished: 4,
  isHorizontalReady: false,
  playlistItems: [1, 2, 3, 4].map((number) => ({
    type: 'episode',
    data: {
      id: 70 + number,
      number,
      cost: service.cost,
      protectedStreamUrl: service.open.includes(number) ? `/${number}.mp4` : '',
    } as PlaylistEpisode,
  })),
})

function unlock(
  number: number,
  { cost, isCountdownUnlocked }: { cost: number; isCountdownUnlocked: boolean },
) {
  const { countdownEnd = 0, clockLead = 0 } = service
  if (isCountdownUnlocked && Date.now() - clockLead < countdownEnd) return Response.json({}, { status: 403 })
  if (isCountdownUnlocked) service.open.push(number)
  if (!service.open.includes(number)) {
    if (cost !== service.cost) return Response.json({ updatedCost: service.cost }, { status: 412 })
    if (service.coins + service.bonus < cost) return Response.json({}, { status: 403 })
    service.coins -= Math.max(cost - service.bonus, 0)
    service.bonus = Math.max(service.bonus - cost, 0)
    service.open.push(number)
  }
  return Response.json({ branchData: { id: 3, name: 'original' }, protectedStreamUrl: `/${number}.mp4` })
}

const series = {
  seriesId: 7,
  seriesSlug: 'moonbound_qnv',
  seriesTitle: 'Moonbound',
  branchId: 3,
  branchName: 'original',
}

/** Replaces the player, and only shows the dialog that unlocks an episode. */
function Player({ page }: { page: number }) {
  const { data } = useQuery({
    ...queryKeys.series.playlistItems('viewer', 7, 'v4'),
    async queryFn() {
      if (service.isPlaylistBroken) throw new TypeError('Failed to fetch')
      return { status: 200, body: readPlaylist() }
    },
    initialData: { status: 200, body: readPlaylist() },
    staleTime: Number.POSITIVE_INFINITY,
  })
  const episodes = data.body.playlistItems.map((item) => item.data)
  const episode = episodes[page - 1] as PlaylistEpisode
  return (
    <EpisodeGate
      series={series}
      episode={episode}
      nextEpisode={episodes[page]}
      onSuccessfulUnlock={() => {}}
    />
  )
}

const at = (page: number) => (
  <QueryClientProvider client={queryClient}>
    <Provider store={store}>
      <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
        <Player page={page} />
      </SafeAreaInsetsContext>
    </Provider>
  </QueryClientProvider>
)
/** Advances the clock in steps, because React only renders and runs effects at the end of each `act`. */
async function pass(ms: number) {
  for (let left = ms; left > 0; left -= 500) {
    await act(() => jest.advanceTimersByTimeAsync(Math.min(left, 500)))
  }
}
async function open(page: number) {
  const view = render(at(page))
  await pass(10)
  return { ...view, goTo: (next: number) => view.rerender(at(next)) }
}
const button = () => screen.queryByRole('button', { name: /Unlock Now|Skip the Wait/ })
async function press() {
  fireEvent.click(button() as HTMLElement)
  await pass(5000)
}

// One clock for all tests, because the retry delays depend on earlier requests.
beforeAll(() => void jest.useFakeTimers())
beforeEach(() => {
  jest.mocked(alert).mockClear()
  store.dispatch(clearStore())
  store.dispatch(replaceLocalSeriesProgress({}))
  store.dispatch(setUser({ userId: 'viewer' } as Parameters<typeof setUser>[0]))
  queryClient.clear()
  queryClient.setQueryData(queryKeys.wallet.get('viewer').queryKey, {
    status: 200,
    body: { coinsBalance: 100, bonus: 0 },
  })
  mockTests = {}
  mockIsPlayerInFront = true
  service = { coins: 100, bonus: 0, cost: 30, open: [1] }
  faults = []
  unlocks = []
  window.fetch = jest.fn(async (url: string, init: RequestInit) => {
    if (url.includes('/playlist')) return Response.json(readPlaylist())
    if (url.includes('/start-countdown')) {
      if (faults.shift()) throw new TypeError('Failed to fetch')
      const { countdownEnd = Date.now() + 3 * 3_600_000 } = service
      const countdownExpiresAtISO = new Date(countdownEnd).toISOString()
      return Response.json({ countdownExpiresAtISO }, { status: service.countdownEnd ? 409 : 201 })
    }
    if (url.includes('/update-auto-unlock')) {
      const fault = faults.shift()
      if (Array.isArray(fault)) return Response.json(fault[1], { status: fault[0] })
      if (fault) throw new TypeError('Failed to fetch')
      service.isAutoUnlock = JSON.parse(String(init.body)).autoUnlock
      return Response.json('Saved', { status: 201 })
    }
    const [, number] = /episode\/7(\d)\/unlock/.exec(url) ?? []
    if (!number) {
      const { coins: coinsBalance, bonus, isWalletBroken } = service
      return Response.json({ coinsBalance, bonus }, { status: isWalletBroken ? 500 : 200 })
    }
    const body = JSON.parse(String(init.body))
    unlocks.push(body)
    const fault = faults.shift()
    if (Array.isArray(fault)) return Response.json(fault[1], { status: fault[0] })
    const response = fault === 'offline' ? undefined : unlock(Number(number), body)
    if (fault) throw new TypeError('Failed to fetch')
    return response
  }) as unknown as typeof fetch
})

const lose = (count: number) => Array<'offline'>(count).fill('offline')

describe('a press of the unlock button', () => {
  it('spends coins and bonus coins, once', async () => {
    Object.assign(service, { coins: 20, bonus: 20 })
    await open(2)
    expect(screen.getByText('30 Coins')).toBeTruthy()
    expect(screen.getByText('40')).toBeTruthy()
    fireEvent.click(screen.getByRole('checkbox'))
    fireEvent.click(button() as HTMLElement)
    await press()
    expect(unlocks).toHaveLength(1)
    expect(service).toMatchObject({ coins: 10, bonus: 0, open: [1, 2] })
    expect(button()).toBeNull()
  })

  it('does not send an unlock that the viewer cannot pay, and announces the balance', async () => {
    service.coins = 29
    await open(2)
    await press()
    expect(unlocks).toHaveLength(0)
    expect(screen.getByText(/Balance: 29 Coins$/)).toBeTruthy()
  })

  it('unlocks an episode that was bought on another device for free', async () => {
    service.coins = 0
    await open(2)
    service.open = [1, 2]
    await press()
    expect([button(), unlocks.length]).toEqual([null, 0])
  })

  it('fetches the balance again if it is too small, and then spends coins that were added elsewhere', async () => {
    queryClient.clear()
    service.coins = 0
    await open(2)
    Object.assign(service, { coins: 20, bonus: 20 })
    await press()
    expect(screen.getByText('40')).toBeTruthy()
    await press()
    expect(service).toMatchObject({ coins: 10, bonus: 0, open: [1, 2] })
  })

  it('shows the current balance after a refusal, and after a return to the app', async () => {
    Object.assign(service, { coins: 0, bonus: 40 })
    queryClient.clear()
    await open(2)
    service.bonus = 0
    await press()
    expect([unlocks.length, screen.getByText('0').textContent]).toEqual([1, '0'])
    service.coins = 55
    for (const state of ['hidden', 'visible'] as const) {
      jest.spyOn(document, 'visibilityState', 'get').mockReturnValue(state)
      act(() => void document.dispatchEvent(new Event('visibilitychange')))
    }
    await pass(1000)
    expect(screen.getByText('55')).toBeTruthy()
  })

  it('announces a changed price once, and pays it with the next press', async () => {
    service.coins = 60
    await open(2)
    service.cost = 45
    await press()
    expect(jest.mocked(alert).mock.calls).toEqual([
      ['Episode Price Updated', 'Episode price was updated from 30 to 45 coins'],
    ])
    expect(screen.getByText('45 Coins')).toBeTruthy()
    await press()
    expect(service).toMatchObject({ coins: 15, open: [1, 2] })
  })

  it('pays a changed price although the playlist could not be reloaded', async () => {
    await open(2)
    Object.assign(service, { cost: 45, isPlaylistBroken: true })
    await press()
    expect(screen.getByText('45 Coins')).toBeTruthy()
    await press()
    expect(service).toMatchObject({ coins: 55, open: [1, 2] })
    expect(alert).toHaveBeenCalledTimes(1)
  })

  it.each([
    ['response lost', 'old'],
    ['offline', 'current'],
  ] as const)(
    'requests the progress again only if the service has unlocked the episode: %s',
    async (fault, status) => {
      faults = Array(4).fill(fault)
      await open(2)
      await press()
      expect([button() === null, store.getState().session.progressStatus]).toEqual([status === 'old', status])
    },
  )

  it('shows a dash as the balance until the wallet has loaded', async () => {
    queryClient.clear()
    Object.assign(service, { coins: 30, isWalletBroken: true })
    await open(2)
    expect(screen.getByText('–')).toBeTruthy()
    service.isWalletBroken = false
    await press()
    expect([unlocks.length, jest.mocked(alert).mock.calls.length]).toEqual([0, 1])
    await press()
    expect(unlocks).toHaveLength(1)
  })
})

it('tracks the gate once for an offered episode, and not after swiping back to an unlocked one', async () => {
  jest.mocked(trackInfo).mockClear()
  const { goTo } = await open(2)
  goTo(1)
  await pass(5000)
  expect(jest.mocked(trackInfo).mock.calls).toMatchObject([
    ['episode_gate-shown', { episodeNumber: 2 }],
    ['episode_gate-closed', { episodeNumber: 2 }],
  ])
})

it('keeps the auto-unlock checkbox as it is when its A/B test loads', async () => {
  const { goTo } = await open(2)
  mockTests = { testAutoUnlockUnchecked: { autoUnlockUnchecked: true } }
  goTo(2)
  await pass(1000)
  expect(screen.getByRole('checkbox', { checked: true })).toBeTruthy()
})

it('follows an A/B test that loads before the viewer sees the auto-unlock checkbox', async () => {
  const { goTo } = await open(1)
  mockTests = { testAutoUnlockUnchecked: { autoUnlockUnchecked: true } }
  goTo(2)
  await pass(1000)
  expect(screen.getByRole('checkbox', { checked: false })).toBeTruthy()
})

it.each([true, false])(
  'keeps the choice for auto-unlock in a series in which the service has no progress yet: %s',
  async (isOn) => {
    mockTests = { testAutoUnlockUnchecked: { autoUnlockUnchecked: isOn } }
    // The service can't store the choice before the viewer has started the series.
    if (!isOn) faults = [[404, {}]]
    await open(2)
    fireEvent.click(screen.getByRole('checkbox'))
    await pass(1000)
    act(() => void refreshSeriesProgress({ stateAtRequest: store.getState(), seriesInProgress: {} }))
    await press()
    expect(unlocks).toMatchObject([{ autoUnlockNextEpisode: isOn }, ...(isOn ? [{}] : [])])
  },
)

it('stays closed for an episode that only lacks its landscape stream', async () => {
  await open(1)
  await pass(5000)
  expect([button(), unlocks.length]).toEqual([null, 0])
})

describe('with auto-unlock on', () => {
  beforeEach(() => void store.dispatch(updateAutoUnlock({ seriesId: 7, isAutoUnlock: true })))

  it.each<[string, typeof faults, object]>([
    ['unlocks without a sheet', [], { requests: 1, alerts: 0, coins: 70, isSheetOpen: false }],
    [
      'retries requests without a response',
      lose(4),
      { requests: 5, alerts: 0, coins: 70, isSheetOpen: false },
    ],
    [
      'pays once when only the responses are lost',
      Array(4).fill('response lost'),
      { requests: 4, alerts: 0, coins: 70, isSheetOpen: false },
    ],
    [
      'shows the sheet after three attempts',
      lose(12),
      { requests: 12, alerts: 1, coins: 100, isSheetOpen: true },
    ],
    [
      'retries a temporary failure',
      [
        [503, {}],
        [429, {}],
      ],
      { requests: 3, alerts: 0, coins: 70, isSheetOpen: false },
    ],
    [
      'does not retry after a rejection',
      [[403, {}]],
      { requests: 1, alerts: 1, coins: 100, isSheetOpen: true },
    ],
    [
      'never pays a price that the viewer has not seen',
      [[412, { updatedCost: 45 }]],
      { requests: 1, alerts: 1, coins: 100, isSheetOpen: true },
    ],
  ])('%s', async (_, planned, expected) => {
    faults = planned
    // Open the last episode, because otherwise the next one would be unlocked automatically as well.
    service.open = [1, 2, 3]
    await open(4)
    await pass(10_000)
    expect({
      requests: unlocks.length,
      alerts: jest.mocked(alert).mock.calls.length,
      coins: service.coins,
      isSheetOpen: button() !== null,
    }).toEqual(expected)
  })

  it.each<[string, (view: Awaited<ReturnType<typeof open>>) => void]>([
    ['has unlocked the episode in another way', () => store.dispatch(addEpisodeUnlockedInCurrentSession(74))],
    ['has gone back', ({ goTo }) => goTo(2)],
    ['has left the player', ({ unmount }) => unmount()],
    [
      'has changed',
      () => {
        store.dispatch(setUser({ userId: 'next' } as Parameters<typeof setUser>[0]))
        store.dispatch(updateAutoUnlock({ seriesId: 7, isAutoUnlock: null }))
      },
    ],
  ])('stops retrying once the viewer %s', async (_, happen) => {
    faults = lose(4)
    service.open = [1, 2, 3]
    const view = await open(4)
    await pass(1700)
    expect(button()).toBeNull()
    act(() => happen(view))
    await pass(10_000)
    expect(unlocks).toHaveLength(4)
  })

  it.each([1, 2])(
    'requests the progress again if an unlock during episode %i has succeeded, but its responses were lost',
    async (page) => {
      faults = Array(4).fill('response lost')
      await open(page)
      await pass(5000)
      expect(store.getState().session.progressStatus).toBe('old')
    },
  )

  it('unlocks only the next episode while the current one plays', async () => {
    const { goTo } = await open(1)
    await pass(5000)
    expect(service.open).toEqual([1, 2])
    goTo(2)
    await pass(5000)
    expect(service.open).toEqual([1, 2, 3])
    expect(unlocks).toHaveLength(2)
  })

  it('does not unlock the next episode while another screen is on top of the player', async () => {
    mockIsPlayerInFront = false
    const { goTo } = await open(1)
    await pass(5000)
    expect(unlocks).toHaveLength(0)
    mockIsPlayerInFront = true
    goTo(1)
    await pass(5000)
    expect(service.open).toEqual([1, 2])
  })

  it('shows the gate if auto-unlock was turned off on another device', async () => {
    service.coins = 20
    queryClient.clear()
    const { goTo } = await open(2)
    for (const checked of [true, false]) fireEvent.click(screen.getByRole('checkbox', { checked }))
    await pass(1000)
    expect(screen.getByRole('checkbox', { checked: true })).toBeTruthy()
    service.coins = 100
    faults = [[200, { branchData: { id: 3, name: 'original' }, protectedStreamUrl: '/2.mp4' }]]
    faults.push([403, { isAutoUnlockOff: true }])
    await press()
    await press()
    expect(unlocks).toMatchObject([{ autoUnlocked: false }, { autoUnlocked: true }])
    goTo(3)
    await pass(5000)
    expect(screen.getByRole('checkbox', { checked: false })).toBeTruthy()
    expect([unlocks.length, jest.mocked(alert).mock.calls.length]).toEqual([2, 0])
  })

  it.each([503, 429, 403])(
    'unlocks an episode on arrival if the service has responded %i while the previous one played',
    async (status) => {
      faults = [[status, {}]]
      service.open = [1, 2, 3]
      const { goTo } = await open(3)
      goTo(4)
      await pass(1000)
      expect([unlocks.length, service.coins, button()]).toEqual([2, 70, null])
    },
  )

  it('shows the gate without an alert if the service refuses an episode in advance and again on arrival', async () => {
    faults = Array(2).fill([403, {}])
    service.open = [1, 2, 3]
    const { goTo } = await open(3)
    goTo(4)
    await pass(5000)
    expect([unlocks.length, button() !== null, jest.mocked(alert).mock.calls]).toEqual([2, true, []])
  })

  it('tries again when the viewer returns to an episode that they left during the last attempt', async () => {
    service.open = [1, 2, 3]
    faults = lose(12)
    const { goTo } = await open(4)
    await pass(4500)
    goTo(2)
    await pass(5000)
    goTo(4)
    await pass(1000)
    expect([service.coins, button()]).toEqual([70, null])
  })

  it('tries again when the viewer returns to an episode that they left before the service refused it', async () => {
    service.open = [1, 2, 3]
    faults = [[403, {}]]
    const { rerender } = render(at(4))
    rerender(at(2))
    await pass(5000)
    expect([unlocks.length, service.coins]).toEqual([1, 100])
    rerender(at(4))
    await pass(1000)
    expect([service.coins, button()]).toEqual([70, null])
  })

  it.each<[string, (view: Awaited<ReturnType<typeof open>>) => unknown]>([
    ['returns to the episode', ({ goTo }) => goTo(4)],
    [
      'reopens the player',
      ({ unmount }) => {
        unmount()
        return open(4)
      },
    ],
  ])('pays a changed price only after a press when the viewer %s', async (_, comeBack) => {
    service.open = [1, 2, 3]
    const view = render(at(4))
    service.cost = 45
    // Leave the episode before the response, so that the viewer doesn't see the new price.
    view.rerender(at(2))
    await pass(5000)
    expect(unlocks).toMatchObject([{ cost: 30 }])
    await comeBack({ ...view, goTo: (page) => view.rerender(at(page)) })
    await pass(5000)
    expect([unlocks.length, service.coins]).toEqual([1, 100])
    expect(screen.getByText('45 Coins')).toBeTruthy()
    await press()
    expect(service).toMatchObject({ coins: 55, open: [1, 2, 3, 4] })
  })

  it('does not pay a price that a press has refused', async () => {
    Object.assign(service, { coins: 20, open: [1, 2, 3] })
    queryClient.clear()
    const { goTo } = await open(4)
    Object.assign(service, { coins: 100, cost: 45 })
    void queryClient.invalidateQueries(queryKeys.wallet.get('viewer'))
    await pass(1000)
    await press()
    goTo(2)
    await pass(5000)
    goTo(4)
    await pass(5000)
    expect([service.coins, button() !== null]).toEqual([100, true])
  })

  it.each([3, 4])(
    'does not pay a price that was raised after a failed attempt during episode %i',
    async (page) => {
      service.open = [1, 2, 3]
      faults = [[503, {}]]
      const view = render(at(page))
      service.cost = 45
      await pass(5000)
      view.rerender(at(4))
      await pass(5000)
      expect([service.coins, button() !== null]).toEqual([100, true])
      expect(alert).toHaveBeenCalledWith(
        'Episode Price Updated',
        'Episode price was updated from 30 to 45 coins',
      )
    },
  )

  it('does not pay a price that was raised after a failure when the viewer reopens the player', async () => {
    service.open = [1, 2, 3]
    faults = [[503, {}]]
    const { unmount } = render(at(3))
    service.cost = 45
    await pass(1000)
    unmount()
    await open(4)
    await pass(5000)
    expect([service.coins, button() !== null]).toEqual([100, true])
  })

  it('shows the sheet if the price was refused while the previous episode played', async () => {
    faults = [[412, { updatedCost: 45 }]]
    const { goTo } = await open(1)
    goTo(2)
    await pass(5000)
    expect([unlocks.length, button() !== null]).toEqual([1, true])
  })

  it('is turned off in the service too, even if the first request fails and the viewer closes the player', async () => {
    service.coins = 20
    queryClient.clear()
    const { unmount } = await open(2)
    faults = ['offline']
    fireEvent.click(screen.getByRole('checkbox'))
    unmount()
    await pass(5000)
    expect(service.isAutoUnlock).toBe(false)
    service.coins = 100
    await open(2)
    await pass(5000)
    expect([service.coins, unlocks.length]).toEqual([100, 0])
    expect(screen.getByRole('checkbox', { checked: false })).toBeTruthy()
  })

  it('stays checked if it was turned off and on, but pays for nothing before the next press', async () => {
    service.coins = 20
    queryClient.clear()
    const { unmount } = await open(2)
    for (const checked of [true, false]) {
      fireEvent.click(screen.getByRole('checkbox', { checked }))
      await pass(1000)
    }
    unmount()
    service.coins = 100
    await queryClient.invalidateQueries()
    const { goTo } = await open(1)
    goTo(2)
    await pass(5000)
    expect(screen.getByRole('checkbox', { checked: true })).toBeTruthy()
    expect(unlocks).toHaveLength(0)
    await press()
    expect(unlocks).toMatchObject([{ autoUnlocked: false }, { autoUnlocked: true }])
  })

  it('stays checked if it was turned on again before the service had stored that it is off', async () => {
    service.coins = 20
    queryClient.clear()
    await open(2)
    for (const checked of [true, false]) fireEvent.click(screen.getByRole('checkbox', { checked }))
    await pass(1000)
    const { isAutoUnlock } = service
    expect(isAutoUnlock).toBe(false)
    const seriesInProgress = {
      7: { currentEpisodeId: -1, currentPosition: 0, isAutoUnlock } as SeriesProgress,
    }
    act(() => void refreshSeriesProgress({ stateAtRequest: store.getState(), seriesInProgress }))
    expect(screen.getByRole('checkbox', { checked: true })).toBeTruthy()
  })

  it('does not unlock the next episode if the coins without the bonus are too few', async () => {
    Object.assign(service, { coins: 20, bonus: 20 })
    queryClient.clear()
    await open(1)
    await pass(5000)
    expect(unlocks).toHaveLength(0)
  })
})

describe('the countdown', () => {
  beforeEach(() => {
    mockTests = {
      testWaitTimer: { showCountdown: true },
      testAutoUnlockUnchecked: { autoUnlockUnchecked: true },
    }
    const countdownExpiresAt = new Date(Date.now() + 5000).toISOString()
    store.dispatch(updateCountdownExpiresAt({ seriesId: 7, countdownExpiresAt }))
  })

  it('unlocks the episode for free when it ends', async () => {
    await open(2)
    await pass(4000)
    expect(unlocks).toHaveLength(0)
    await pass(5000)
    expect(unlocks).toMatchObject([{ isCountdownUnlocked: true, autoUnlocked: false }])
    expect(service).toMatchObject({ coins: 100, open: [1, 2] })
  })

  it('repeats a refused unlock with the new price', async () => {
    faults = [[412, { updatedCost: 45 }]]
    await open(2)
    service.cost = 45
    await pass(20_000)
    expect(unlocks).toMatchObject([{ cost: 30 }, { cost: 45 }])
    expect(service).toMatchObject({ coins: 100, open: [1, 2] })
  })

  it('waits, with the gate open, while another screen is on top of the player', async () => {
    const { goTo } = await open(2)
    mockIsPlayerInFront = false
    goTo(2)
    await pass(10_000)
    expect([unlocks.length, button() !== null]).toEqual([0, true])
    mockIsPlayerInFront = true
    goTo(2)
    await pass(1000)
    expect(service.open).toEqual([1, 2])
  })

  it('makes auto-unlock free once it is over', async () => {
    store.dispatch(updateAutoUnlock({ seriesId: 7, isAutoUnlock: true }))
    jest.setSystemTime(Date.now() + 6000)
    service.open = [1, 2, 3]
    await open(4)
    expect(unlocks).toMatchObject([{ isCountdownUnlocked: true, autoUnlocked: true }])
    expect(service).toMatchObject({ coins: 100, open: [1, 2, 3, 4] })
  })

  it('starts again if it was used on another device', async () => {
    faults = [[403, {}]]
    await open(2)
    await pass(15_000)
    expect([unlocks.length, jest.mocked(alert).mock.calls.length]).toEqual([1, 0])
    expect(screen.getByRole('timer').textContent).toMatch(/^2:59:/)
  })

  it('frees the episode soon after the service agrees, with few requests before, if the device clock is ahead', async () => {
    Object.assign(service, { countdownEnd: Date.now() + 5000, clockLead: 60_000 })
    await open(2)
    await pass(65_000)
    expect(service.open).toEqual([1])
    expect(unlocks.length).toBeLessThan(8)
    await pass(12_000)
    expect(service).toMatchObject({ coins: 100, open: [1, 2] })
  })

  it('asks rarely while the service refuses the unlock', async () => {
    faults = Array(100).fill([402, {}])
    await open(2)
    await pass(65_000)
    expect(unlocks.length).toBeLessThan(8)
  })

  it('still frees the episode if the connection returns minutes after the end', async () => {
    faults = lose(1000)
    await open(2)
    await pass(120_000)
    expect(alert).toHaveBeenCalledTimes(1)
    expect(button()?.getAttribute('aria-disabled')).toBe('true')
    faults = []
    await pass(20_000)
    expect(service).toMatchObject({ coins: 100, open: [1, 2] })
  })

  it('sends at most five requests a minute in an outage', async () => {
    faults = lose(1000)
    await open(2)
    await pass(60_000)
    const count = unlocks.length
    await pass(180_000)
    expect(unlocks.length - count).toBeGreaterThan(10)
    expect(unlocks.length - count).toBeLessThan(16)
  })

  it('is not used again after an outage if the viewer has used it on another device', async () => {
    faults = lose(1000)
    await open(2)
    await pass(30_000)
    const nextEnd = new Date(Date.now() + 3 * 3_600_000).toISOString()
    act(() => void store.dispatch(updateCountdownExpiresAt({ seriesId: 7, countdownExpiresAt: nextEnd })))
    const count = unlocks.length
    faults = []
    await pass(30_000)
    expect([unlocks.length, service.open]).toEqual([count, [1]])
    expect(screen.getByRole('timer').textContent).toMatch(/^2:59:/)
  })

  it('ends in an outage without an alert, and frees the episode afterwards', async () => {
    const countdownExpiresAt = new Date(Date.now() + 60_000).toISOString()
    store.dispatch(updateCountdownExpiresAt({ seriesId: 7, countdownExpiresAt }))
    queryClient.clear()
    service.isWalletBroken = true
    faults = Array(1000).fill([503, {}])
    await open(2)
    await pass(120_000)
    expect(unlocks.length).toBeGreaterThan(0)
    expect(unlocks.length).toBeLessThan(7)
    service.isWalletBroken = false
    faults = []
    await pass(20_000)
    expect(service).toMatchObject({ coins: 100, open: [1, 2] })
    expect(alert).not.toHaveBeenCalled()
  })

  it('repeats a lost request with the current choice', async () => {
    mockTests.testAutoUnlockUnchecked = {}
    faults = lose(1000)
    await open(2)
    await pass(10_000)
    act(() => void store.dispatch(updateAutoUnlock({ seriesId: 7, isAutoUnlock: false })))
    faults = []
    await pass(30_000)
    expect(unlocks[0]).toMatchObject({ autoUnlockNextEpisode: true })
    expect(unlocks.at(-1)).toMatchObject({ autoUnlockNextEpisode: false })
    expect(service.open).toEqual([1, 2])
  })

  it('lets a viewer who has come by a link return to the gate', async () => {
    const { unmount } = await open(2)
    expect(store.getState().seriesProgress[7]?.currentEpisodeId).toBe(-1)
    unmount()
    expect(store.getState().seriesProgress[7]).toMatchObject({ currentEpisodeId: 72, branchId: 3 })
  })

  it('starts although the first response was lost', async () => {
    store.dispatch(updateCountdownExpiresAt({ seriesId: 7, countdownExpiresAt: null }))
    faults = ['response lost']
    await open(2)
    expect(screen.getByText('Something went wrong')).toBeTruthy()
    await pass(15_000)
    expect(screen.getByRole('timer').textContent).toMatch(/^(3:00|2:59):/)
  })

  it('shows no error for an episode that the viewer has left, while it unlocks the next one', async () => {
    faults = lose(12)
    const { goTo } = await open(2)
    // Swipe during the third attempt, which would be the last one for the same episode.
    await pass(10_500)
    expect(unlocks.length).toBeGreaterThan(8)
    goTo(3)
    await pass(10_000)
    expect([service.open, jest.mocked(alert).mock.calls]).toEqual([[1, 3], []])
  })

  it('is hidden while the device clock is wrong, and unlocks the episode afterwards', async () => {
    faults = [[403, { invalidDeviceTime: true }]]
    await open(2)
    await pass(10_000)
    expect(screen.getByText(/device's time is incorrect/)).toBeTruthy()
    expect(service.open).toEqual([1])
    act(() => void store.dispatch(setIsValidDeviceTime(true)))
    await pass(5000)
    expect(service.open).toEqual([1, 2])
    expect(alert).not.toHaveBeenCalled()
  })
})
