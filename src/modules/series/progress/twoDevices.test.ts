import type { SeriesProgress } from '@/contract/records/progress'

jest.mock('@/analytics/sendErrorToSentry', () => ({ sendErrorToSentry: jest.fn() }))
jest.mock('@/modules/crm', () => ({ updateUserProfile: jest.fn() }))

const SERIES_ID = 7

/** Loads the app's modules again, so that each device has its own store. */
function createDevice() {
  let modules: unknown
  jest.isolateModules(() => {
    modules = {
      ...require('@/state/store'),
      ...require('@/state/slices/userSlice'),
      ...require('./refreshSeriesProgress'),
      ...require('./updateSeriesProgress'),
    }
  })
  return modules as typeof import('@/state/store') &
    typeof import('@/state/slices/userSlice') &
    typeof import('./refreshSeriesProgress') &
    typeof import('./updateSeriesProgress')
}

/** Returns a random number generator that produces the same numbers, from 0 to 1, in each test run. */
function createRandom(seed: number) {
  let state = seed
  return () => {
    state = (state * 16_807) % 2_147_483_647
    return state / 2_147_483_647
  }
}

const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms)
const devices = [createDevice(), createDevice()]
type Device = (typeof devices)[number]

const readEpisode = ({ store }: Device) => store.getState().seriesProgress[SERIES_ID]?.currentEpisodeNumber

/** Opens the series as the player does, but always waits until the service has responded. */
async function open(device: Device) {
  device.expireOldProgress()
  if (device.store.getState().session.progressStatus === 'current') return
  void device.syncProgress()
  await pass(10_000)
}

function watch({ updateSeriesProgress }: Device, number: number, seconds: number) {
  updateSeriesProgress({
    eventType: seconds === 0 ? 'series-progress' : 'episode-position',
    seriesId: SERIES_ID,
    seriesSlug: 'moonbound',
    branchId: 3,
    branchName: 'original',
    currentEpisodeId: 70 + number,
    currentEpisodeNumber: number,
    currentPosition: seconds * 1000,
    currentDuration: 60_000,
  })
}

/** Simulates a service that handles requests after random delays, and so may store reports in the wrong order. */
function simulateService(hasProgressRoute: boolean, random: () => number) {
  const seriesInProgress: Record<number, SeriesProgress> = {}
  window.fetch = jest.fn(async (url: string, { body }: RequestInit) => {
    const wait = () => new Promise((resolve) => setTimeout(resolve, random() * 1500))
    await wait()
    if (url.includes('/update')) seriesInProgress[SERIES_ID] = JSON.parse(String(body))
    const response = structuredClone(seriesInProgress)
    await wait()
    if (url.includes('/shelves')) return Response.json({ shelves: [], seriesInProgress: response })
    if (!url.includes('/progress/all')) return new Response('OK')
    return hasProgressRoute ? Response.json(response) : Response.json('Not found', { status: 404 })
  }) as unknown as typeof fetch
}

it.each([
  { source: 'the progress route', hasProgressRoute: true },
  { source: 'the shelves', hasProgressRoute: false },
])(
  'resumes where the viewer has stopped on another device, with progress from $source',
  async (row) => {
    jest.useFakeTimers()
    for (let seed = 1; seed <= 10; seed++) {
      const random = createRandom(seed)
      simulateService(row.hasProgressRoute, random)
      for (const { store, clearStore } of devices) store.dispatch(clearStore())
      let stoppedAt: number | undefined
      for (let visit = 0; visit < 6; visit++) {
        const device = devices[Math.floor(random() * 2)] as Device
        await open(device)
        expect({ seed, visit, episode: readEpisode(device) }).toEqual({ seed, visit, episode: stoppedAt })
        // Sometimes the viewer goes back to the previous episode.
        stoppedAt = Math.max((stoppedAt ?? 1) + Math.floor(random() * 4) - 1, 1)
        watch(device, stoppedAt, 0)
        while (random() < 0.7) {
          await pass(random() * 5000)
          // The end of an episode and the start of the next one are reported at the same moment.
          watch(device, stoppedAt, 60)
          stoppedAt += 1
          watch(device, stoppedAt, 0)
        }
        await pass(20_000)
      }
    }
    jest.useRealTimers()
  },
  60_000,
)
