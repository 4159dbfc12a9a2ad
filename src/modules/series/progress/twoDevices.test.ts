import type { SeriesProgress } from '@/contract/records/progress'
import { createRandom } from '@/contract/testRandom'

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
      ...require('./storeResponse'),
      ...require('./syncProgress'),
      ...require('./updateSeriesProgress'),
    }
  })
  return modules as typeof import('@/state/store') &
    typeof import('@/state/slices/userSlice') &
    typeof import('./storeResponse') &
    typeof import('./syncProgress') &
    typeof import('./updateSeriesProgress')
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

type Fault = 503 | 'lost request' | 'lost response' | 'no response'
const faults: Fault[] = [503, 'lost request', 'lost response', 'no response']

interface Service {
  hasProgressRoute: boolean
  /** The probability that a request fails. */
  faultRate: number
  stored: Record<number, SeriesProgress>
  requests: number
}

/** Simulates a service that handles requests after random delays, and so may store reports in the wrong order. */
function simulateService(random: () => number, hasProgressRoute = true) {
  const service: Service = { hasProgressRoute, faultRate: 0, stored: {}, requests: 0 }
  window.fetch = jest.fn(async (url: string, { body }: RequestInit) => {
    if (!/progress|shelves/.test(url)) return new Response('OK')
    service.requests += 1
    const fault = random() < service.faultRate ? faults[Math.floor(random() * faults.length)] : undefined
    const wait = () => new Promise((resolve) => setTimeout(resolve, random() * 1500))
    await wait()
    if (fault === 503) return new Response('', { status: 503 })
    if (fault === 'lost request') throw new TypeError('Failed to fetch')
    if (url.includes('/update')) service.stored[SERIES_ID] = JSON.parse(String(body))
    const seriesInProgress = structuredClone(service.stored)
    await wait()
    if (fault === 'lost response') throw new TypeError('Failed to fetch')
    if (fault === 'no response') return new Promise(() => {})
    if (url.includes('/shelves')) return Response.json({ shelves: [], seriesInProgress })
    if (!url.includes('/progress/all')) return new Response('OK')
    return hasProgressRoute ? Response.json(seriesInProgress) : Response.json('Not found', { status: 404 })
  }) as unknown as typeof fetch
  for (const { store, clearStore } of devices) store.dispatch(clearStore())
  return service
}

beforeAll(() => void jest.useFakeTimers())
afterAll(() => void jest.useRealTimers())

it('sends all progress to a service that works again, and then stops sending requests', async () => {
  for (let seed = 1; seed <= 12; seed++) {
    const random = createRandom(seed)
    const service = simulateService(random)
    let episode = 1
    for (let visit = 0; visit < 4; visit++) {
      const device = devices[Math.floor(random() * 2)] as Device
      await open(device)
      expect({ seed, visit, episode: readEpisode(device) ?? 1 }).toEqual({ seed, visit, episode })
      service.faultRate = random() < 0.3 ? 1 : random()
      do {
        episode = Math.max(episode + Math.floor(random() * 4) - 1, 1)
        watch(device, episode, 0)
        await pass(random() * 20_000)
        watch(device, episode, 30)
        if (random() < 0.3) void device.resumeSync()
      } while (random() < 0.8)
      await pass(random() * 20_000)
      service.faultRate = 0
      await pass(120_000)
      const stored = service.stored[SERIES_ID]
      expect({ seed, visit, ...stored }).toMatchObject({
        seed,
        visit,
        currentEpisodeNumber: episode,
        currentPosition: 30_000,
      })
      const before = service.requests
      await pass(600_000)
      expect({ seed, visit, requests: service.requests - before }).toEqual({ seed, visit, requests: 0 })
    }
  }
}, 60_000)

it.each([
  { source: 'the progress route', hasProgressRoute: true },
  { source: 'the shelves', hasProgressRoute: false },
])(
  'resumes where the viewer has stopped on another device, with progress from $source',
  async (row) => {
    for (let seed = 1; seed <= 10; seed++) {
      const random = createRandom(seed)
      simulateService(random, row.hasProgressRoute)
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
  },
  60_000,
)
