import { QueryClientProvider, useQuery } from '@tanstack/react-query'
import { act, fireEvent, render, screen } from '@testing-library/react'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'
import { Provider } from 'react-redux'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import type { PlaylistEpisode, SeriesPlaylist } from '@/contract/records/playlist'
import type { SeriesProgress } from '@/contract/records/progress'
import type { UnlockEpisodeBody } from '@/contract/records/unlock'
import { createRandom } from '@/contract/testRandom'
import { refreshSeriesProgress } from '@/modules/series'
import { replaceLocalSeriesProgress } from '@/state/slices/seriesProgressSlice'
import { setIsValidDeviceTime } from '@/state/slices/sessionSlice'
import { clearStore, setUser } from '@/state/slices/userSlice'
import { store } from '@/state/store'
import { EpisodeGate } from './EpisodeGate'

// Each device chooses its retry delays at random, but each test run needs the same ones.
jest.mock('@/client/retry', () => {
  const random = jest.spyOn(Math, 'random').mockReturnValue(0.5)
  const retry = jest.requireActual('@/client/retry')
  random.mockRestore()
  return retry
})
jest.mock('@/analytics/trackInfo', () => ({ trackInfo: jest.fn() }))
jest.mock('@/analytics/sendErrorToSentry', () => ({ sendErrorToSentry: jest.fn() }))
jest.mock('@/modules/crm', () => ({ sendEvent: jest.fn(), updateUserProfile: jest.fn() }))
jest.mock('expo-router', () => ({ router: {}, useIsFocused: () => mockIsPlayerInFront }))
let mockIsPlayerInFront = true
jest.mock('@/components/BottomSheet', () => ({
  BottomSheet: ({ hidden, children }: { hidden: boolean; children: unknown }) => (hidden ? null : children),
}))
jest.mock('@/platform/ui/dialogs', () => ({ alert: jest.fn() }))
jest.mock('@/flags/useSafeABTest', () => ({
  useSafeABTest: (name: string) => ({
    payload: name === 'testWaitTimer' ? { showCountdown: true } : undefined,
  }),
}))

/** Rules that must hold whatever happens. */
type Rule =
  | 'never pays for an episode while its countdown is over'
  | 'never pays automatically unless auto-unlock is on'
  | 'pays once for each press'
  // These are checked each time after the connection and the clock have worked for a while.
  | 'is shown for a locked episode, and for no other'
  | 'opens a free episode automatically'
  | 'shows how long the viewer has to wait'
  | 'opens the episode or shows the current balance after a press'
  | 'turns auto-unlock off in the service, too'

/** The first ones happen most often. */
const events: Record<string, () => unknown> = {
  'The viewer clicks the checkbox'() {
    const clicked = checkbox()
    if (!clicked || clicked.getAttribute('aria-disabled') === 'true') return
    if (clicked.getAttribute('aria-checked') === 'true') viewer.wantsAutoUnlock = false
    fireEvent.click(clicked)
  },
  async 'The viewer closes the player, and opens it later'() {
    view.unmount()
    if (random() < 0.5) service.coins += COST
    skipTime(random() * 5 * MINUTE_MS)
    await queryClient.invalidateQueries()
    view = render(player())
    await requestProgress()
  },
  async 'The connection is lost for a while'() {
    const before = lossRate
    lossRate = 1
    await pass(30_000)
    lossRate = before
  },
  'The viewer swipes to the next episode': () => swipe(1),
  'The viewer presses the button twice': press,
  'The viewer swipes back': () => swipe(-1),
  async 'The viewer leaves the app, and returns later'() {
    setVisibility('hidden')
    skipTime(random() * 5 * MINUTE_MS)
    setVisibility('visible')
    await requestProgress()
  },
  'Another screen opens on top of the player': () => setPlayerInFront(false),
  'The other screen closes': () => setPlayerInFront(true),
  'Coins arrive'() {
    service.coins += COST
  },
  'Bonus coins arrive'() {
    service.bonus += 20
  },
  'All coins are spent on another device'() {
    service.coins = 0
    service.bonus = 0
  },
  async 'Another device unlocks an episode, with or without the countdown'() {
    service.open += 1
    service.countdownEnd = null
    await act(() => queryClient.invalidateQueries(playlistKey))
  },
  'Auto-unlock is turned off on another device'() {
    service.isAutoUnlock = false
    viewer.wantsAutoUnlock = false
  },
  'The clock of the device is changed by hours'() {
    const change = (random() - 0.5) * 10 * HOUR_MS
    skipTime(change)
    service.clockOffset -= change
  },
}

/** Restores the connection and the clock, and waits as long as the app may need to notice this. */
async function calmDown() {
  lossRate = 0
  if (service.clockOffset !== 0) {
    // A request with the wrong time may still be running.
    await finishUnlock()
    skipTime(service.clockOffset)
    service.clockOffset = 0
    act(() => void store.dispatch(setIsValidDeviceTime(true)))
  }
  setPlayerInFront(true)
  if (store.getState().session.progressStatus !== 'current') await requestProgress()
  await pass(20_000)
  await finishUnlock()
}
async function finishUnlock() {
  do await pass(500)
  while (store.getState().playlist.episodeIdBeingUnlocked !== undefined)
}

async function checkCalmGate() {
  const isTurnedOff = viewer.wantsAutoUnlock === false
  check('turns auto-unlock off in the service, too', !(isTurnedOff && service.isAutoUnlock))
  const isLocked = viewer.page > service.open
  check('is shown for a locked episode, and for no other', (button() !== null) === isLocked)
  check('opens a free episode automatically', !isLocked || !isOver(service.countdownEnd, serviceNow() - 3000))
  if (!isLocked || isOver(service.countdownEnd)) return
  const time = document.querySelector('[role=timer]')?.textContent ?? ''
  check('shows how long the viewer has to wait', /^0:0/.test(time))
  press()
  await finishUnlock()
  await pass(3000)
  const isBalanceRight = screen.queryByText(String(service.coins + service.bonus)) !== null
  check(
    'opens the episode or shows the current balance after a press',
    viewer.page <= service.open || isBalanceRight,
  )
}

async function simulate(seed: number) {
  random = createRandom(seed * 7919)
  const isAutoUnlock = random() < 0.5 || null
  service = {
    coins: random() < 0.5 ? 0 : 2 * COST,
    bonus: 0,
    open: 1,
    countdownEnd: random() < 0.5 ? null : Date.now() + (random() - 0.2) * 5 * MINUTE_MS,
    isAutoUnlock,
    clockOffset: 0,
  }
  viewer = { page: 2, wantsAutoUnlock: isAutoUnlock, pressedFor: new Set() }
  lossRate = 0
  history = []
  breaches = []
  mockIsPlayerInFront = true
  queryClient.clear()
  store.dispatch(clearStore())
  store.dispatch(replaceLocalSeriesProgress({}))
  store.dispatch(setUser({ userId: 'viewer' } as Parameters<typeof setUser>[0]))
  await requestProgress()
  lossRate = random()
  view = render(player())
  for (let count = 0; count < 15 && breaches.length === 0; count++) {
    const [name, happen] =
      Object.entries(events)[Math.floor(random() ** 1.5 * Object.keys(events).length)] ?? []
    history.push(String(name))
    await happen?.()
    await pass(random() * 3000)
    if (count % 5 < 4) continue
    history.push('Everything calms down')
    await calmDown()
    await checkCalmGate()
    lossRate = random()
  }
  view.unmount()
  lossRate = 0
  // Running requests must not change the next schedule.
  await pass(10_000)
}

it('keeps all rules in random schedules', async () => {
  jest.useFakeTimers({ now: new Date('2027-03-01T05:00:00') })
  window.fetch = jest.fn(fetchSlowly) as unknown as typeof fetch
  const found: object[] = []
  for (let seed = 1; seed <= 50; seed++) {
    await simulate(seed)
    if (breaches.length > 0) found.push({ seed, breaches, history, service, viewer })
  }
  expect(found).toEqual([])
}, 60_000)

const SERIES_ID = 7
const COST = 30
const MINUTE_MS = 60_000
const HOUR_MS = 3_600_000
const branchData = { id: 3, name: 'original' }

let random: () => number
let service: {
  coins: number
  bonus: number
  /** The number of the last unlocked episode. */
  open: number
  countdownEnd: number | null
  isAutoUnlock: boolean | null
  /** The service's time minus that of the device. */
  clockOffset: number
}
let viewer: {
  /** The number of the episode on screen. */
  page: number
  wantsAutoUnlock: boolean | null
  pressedFor: Set<number>
}
/** The probability that a request or its response is lost. */
let lossRate: number
let history: string[]
let breaches: string[]

function check(rule: Rule, isKept: boolean) {
  if (!isKept) breaches.push(rule)
}

const serviceNow = () => Date.now() + service.clockOffset
const isOver = (end: number | null, now = serviceNow()) => end !== null && end < now

const readPlaylist = (): SeriesPlaylist => ({
  branchData,
  totalEpisodesPublished: 99,
  isHorizontalReady: false,
  playlistItems: Array.from({ length: service.open + 1 }, (_, index) => ({
    type: 'episode',
    data: {
      id: 71 + index,
      number: index + 1,
      cost: COST,
      protectedStreamUrl: index < service.open ? 'clip.mp4' : '',
    } as PlaylistEpisode,
  })),
})

/** The state of the device when a request was sent. */
interface Sent {
  countdownEnd: number | null
  /** In the service's time. */
  at: number
}

const isClockRight = (deviceTime: number, { at }: Sent) => Math.abs(deviceTime - at) < MINUTE_MS

/** Unlike the real service, this one also charges for a free episode, if the app asks it to. */
function pay(number: number, { autoUnlocked, deviceUnixTime }: UnlockEpisodeBody, sent: Sent) {
  if (service.coins + service.bonus < COST) return false
  service.coins -= Math.max(COST - service.bonus, 0)
  service.bonus = Math.max(service.bonus - COST, 0)
  const isFree = isClockRight(deviceUnixTime, sent) && isOver(sent.countdownEnd, deviceUnixTime)
  check('never pays for an episode while its countdown is over', !isFree)
  if (autoUnlocked) {
    check('never pays automatically unless auto-unlock is on', viewer.wantsAutoUnlock === true)
  } else {
    check('pays once for each press', viewer.pressedFor.delete(number))
  }
  return true
}

function unlock(number: number, body: UnlockEpisodeBody, sent: Sent) {
  const refuse = (reason: object) => Response.json(reason, { status: 403 })
  if (number > service.open) {
    if (body.autoUnlocked && service.isAutoUnlock === false) return refuse({ isAutoUnlockOff: true })
    if (body.isCountdownUnlocked) {
      if (!isClockRight(body.deviceUnixTime, sent)) return refuse({ invalidDeviceTime: true })
      if (!isOver(service.countdownEnd)) return refuse({})
    } else if (!pay(number, body, sent)) return refuse({})
    service.open = number
    service.countdownEnd = null
    service.isAutoUnlock = body.autoUnlockNextEpisode
    viewer.wantsAutoUnlock = body.autoUnlockNextEpisode
  }
  const nextEpisodes = readPlaylist().playlistItems.slice(number)
  return Response.json({
    branchData,
    protectedStreamUrl: 'clip.mp4',
    nextEpisodes: nextEpisodes.map(({ data }) => data),
  })
}

function respond(url: string, body: object, sent: Sent) {
  if (url.includes('/playlist')) return Response.json(readPlaylist())
  if (url.includes('/wallet')) return Response.json({ coinsBalance: service.coins, bonus: service.bonus })
  if (url.includes('/update-auto-unlock')) {
    service.isAutoUnlock = (body as { autoUnlock: boolean }).autoUnlock
    return Response.json('Saved', { status: 201 })
  }
  if (url.includes('/start-countdown')) {
    const status = service.countdownEnd ? 409 : 201
    service.countdownEnd ??= serviceNow() + random() * 5 * MINUTE_MS
    return Response.json({ countdownExpiresAtISO: new Date(service.countdownEnd).toISOString() }, { status })
  }
  const [, id] = /episode\/(\d+)\/unlock/.exec(url) ?? []
  return id ? unlock(Number(id) - 70, body as UnlockEpisodeBody, sent) : Response.json('OK')
}

async function fetchSlowly(url: string, { body }: RequestInit) {
  const end = store.getState().seriesProgress[SERIES_ID]?.countdownExpiresAt
  const sent = { at: serviceNow(), countdownEnd: end ? Date.parse(end) : null }
  const isLost = random() < lossRate
  const wait = () => new Promise((resolve) => setTimeout(resolve, random() * 1000))
  await wait()
  if (isLost && random() < 0.5) throw new TypeError('Failed to fetch')
  const response = respond(url, body ? JSON.parse(String(body)) : {}, sent)
  await wait()
  if (isLost) throw new TypeError('Failed to fetch')
  return response
}

const playlistKey = queryKeys.series.playlistItems('viewer', SERIES_ID, 'v4')

/** Replaces the player, and only contains the gate. */
function Player() {
  const { data } = useQuery({
    ...playlistKey,
    queryFn: async () => ({ status: 200, body: readPlaylist() }),
    initialData: { status: 200, body: readPlaylist() },
    staleTime: Number.POSITIVE_INFINITY,
  })
  const episodes = data.body.playlistItems.map((item) => item.data)
  viewer.page = Math.min(viewer.page, episodes.length)
  return (
    <EpisodeGate
      series={{ seriesId: SERIES_ID, seriesSlug: '', seriesTitle: '', branchId: 3, branchName: 'original' }}
      episode={episodes[viewer.page - 1] as PlaylistEpisode}
      nextEpisode={episodes[viewer.page]}
      onSuccessfulUnlock={() => {}}
    />
  )
}
const player = () => (
  <QueryClientProvider client={queryClient}>
    <Provider store={store}>
      <SafeAreaInsetsContext value={{ top: 0, bottom: 0, left: 0, right: 0 }}>
        <Player />
      </SafeAreaInsetsContext>
    </Provider>
  </QueryClientProvider>
)
let view: ReturnType<typeof render>

// Finding elements by their role would take most of the time of this test.
const button = () => screen.queryByText('Skip the Wait')
const checkbox = () => document.querySelector('[role=checkbox]')

async function pass(ms: number) {
  for (let left = ms; left > 0; left -= 500) {
    await act(async () => jest.advanceTimersByTime(Math.min(left, 500)))
  }
}
const skipTime = (ms: number) => void jest.setSystemTime(Date.now() + ms)

/** Requests the progress as the player does when it opens, when the viewer returns to it, and after a lost unlock. */
async function requestProgress() {
  const stateAtRequest = store.getState()
  const seriesProgress = {
    currentEpisodeId: 71,
    currentPosition: 0,
    isAutoUnlock: service.isAutoUnlock,
    countdownExpiresAt: service.countdownEnd && new Date(service.countdownEnd).toISOString(),
  } as SeriesProgress
  const isLost = random() < lossRate
  await pass(random() * 1000)
  if (isLost) return
  act(() => void refreshSeriesProgress({ stateAtRequest, seriesInProgress: { [SERIES_ID]: seriesProgress } }))
}

function setVisibility(state: 'hidden' | 'visible') {
  jest.spyOn(document, 'visibilityState', 'get').mockReturnValue(state)
  act(() => void document.dispatchEvent(new Event('visibilitychange')))
}
function setPlayerInFront(isInFront: boolean) {
  mockIsPlayerInFront = isInFront
  view.rerender(player())
}
function swipe(pages: number) {
  viewer.page = Math.max(1, viewer.page + pages)
  view.rerender(player())
}
function press() {
  const pressed = button()
  if (!pressed) return
  viewer.pressedFor.add(viewer.page)
  fireEvent.click(pressed)
  fireEvent.click(pressed)
}
