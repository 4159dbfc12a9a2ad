import { trackInfo } from '@/analytics/trackInfo'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import type { PlaylistEpisode, SeriesPlaylist } from '@/contract/records/playlist'
import { setEpisodeIdBeingUnlocked } from '@/state/slices/playlistSlice'
import { updateAutoUnlock, updateCountdownExpiresAt } from '@/state/slices/seriesProgressSlice'
import { clearStore, setUser, type UserRecord, viewerChanged } from '@/state/slices/userSlice'
import { storageInstance } from '@/state/storage/localStorage'
import { queryCacheStoragePersister } from '@/state/storage/queryCacheStoragePersister'
import { store } from '@/state/store'
import { type EpisodeUnlock, type UnlockCause, unlockRemoteEpisode } from './unlockRemoteEpisode'

jest.mock('@/analytics/trackInfo')
jest.mock('@/analytics/sendErrorToSentry')

const episode = (number: number, stream = '') =>
  ({ id: 70 + number, number, cost: 30, protectedStreamUrl: stream }) as PlaylistEpisode
const playlist = (...episodes: PlaylistEpisode[]): SeriesPlaylist => ({
  playlistItems: episodes.map((data) => ({ type: 'episode', data })),
  branchData: { id: 3, name: 'original' },
  totalEpisodesPublished: 9,
  isHorizontalReady: false,
})

const unlock: EpisodeUnlock = {
  seriesId: 7,
  seriesTitle: 'Moonbound',
  seriesSlug: 'moonbound_qnv',
  branchId: 3,
  branchName: 'original',
  episodeId: 72,
  episodeNumber: 2,
  cost: 30,
  cause: 'press',
  autoUnlockNextEpisode: false,
}
const opened = {
  branchData: { id: 3, name: 'original' },
  protectedStreamUrl: '/72.mp4',
  horizontalStreamUrl: '',
  liquidStreamUrl: '',
  nextEpisodes: [episode(2), episode(3)],
}

const { queryKey } = queryKeys.series.playlistItems('', 7, 'v4')
const shelvesKey = [...queryKeys.shelves.all._def, 'en']
const walletKey = queryKeys.wallet.get('').queryKey
/** Responses to the next requests. The entry "lost" means that the request gets no response. */
let responses: ([status: number, body: object] | string)[]
const sent: Record<string, unknown>[] = []

beforeEach(() => {
  jest.useFakeTimers({ now: new Date('2027-01-01T06:00:00Z') })
  sent.length = 0
  store.dispatch(clearStore())
  store.dispatch(updateCountdownExpiresAt({ seriesId: 7, countdownExpiresAt: '2027-01-01T07:00:00Z' }))
  queryClient.clear()
  queryClient.setQueryData(queryKey, {
    status: 200,
    body: playlist(episode(1, '/71.mp4'), episode(2), episode(2)),
  })
  queryClient.setQueryData(shelvesKey, [])
  storageInstance.set('of the viewer', 'text')
  queryClient.setQueryData(walletKey, { status: 200, body: { coinsBalance: 40, bonus: 0 } })
  window.fetch = jest.fn(async (_, init: RequestInit) => {
    sent.push(JSON.parse(String(init.body)))
    const response = responses.shift()
    if (!Array.isArray(response)) throw new TypeError('Failed to fetch')
    return Response.json(response[1], { status: response[0] })
  }) as unknown as typeof fetch
})

async function run(change: Partial<EpisodeUnlock> = {}) {
  const result = unlockRemoteEpisode({ ...unlock, ...change })
  await jest.advanceTimersByTimeAsync(5000)
  return result
}
const cachedStreams = () =>
  queryClient
    .getQueryData<{ body: SeriesPlaylist }>(queryKey)
    ?.body.playlistItems.map(({ data }) => [data.number, data.protectedStreamUrl])
const effects = () => {
  const { playlist: player, seriesProgress, session } = store.getState()
  return {
    streams: cachedStreams(),
    areShelvesKept: queryClient.getQueryData(shelvesKey) !== undefined,
    isStorageCleared: storageInstance.getString('of the viewer') === undefined,
    isWalletStale: queryClient.getQueryState(walletKey)?.isInvalidated,
    isKnownAsUnlocked: 72 in player.episodesUnlockedInCurrentSession,
    isAutoUnlock: seriesProgress[7]?.isAutoUnlock,
    hasCountdown: seriesProgress[7]?.countdownExpiresAt !== null,
    isValidDeviceTime: session.isValidDeviceTime,
  }
}

const lockedStreams = [
  [1, '/71.mp4'],
  [2, ''],
  [2, ''],
]
const untouched = {
  streams: lockedStreams,
  isWalletStale: false,
  areShelvesKept: true,
  isStorageCleared: false,
  isKnownAsUnlocked: false,
  isAutoUnlock: null,
  hasCountdown: true,
  isValidDeviceTime: true,
}
const refetched = { ...untouched, streams: undefined }

it.each<[string, [number, object], Partial<EpisodeUnlock>, object, object]>([
  [
    'unlocks the episode in the cached playlist, and adds the next ones without duplicates',
    [200, opened],
    {},
    { result: 'success' },
    {
      ...untouched,
      streams: [
        [1, '/71.mp4'],
        [2, '/72.mp4'],
        [3, ''],
      ],
      isWalletStale: true,
      isKnownAsUnlocked: true,
      isAutoUnlock: false,
      hasCountdown: false,
    },
  ],
  [
    'succeeds, and reloads the playlist, if the player fails to show the episode',
    [200, opened],
    {
      onSuccessfulUnlock() {
        throw new Error('broken player')
      },
    },
    { result: 'success' },
    { ...refetched, isWalletStale: true, isKnownAsUnlocked: true, isAutoUnlock: false, hasCountdown: false },
  ],
  [
    'resets the playlist but keeps the progress if the branch has changed',
    [200, { ...opened, branchData: { id: 4, name: 'other' } }],
    { autoUnlockNextEpisode: true },
    { result: 'success' },
    { ...refetched, isWalletStale: true, isKnownAsUnlocked: true },
  ],
  [
    'returns the old and the new price',
    [412, { updatedCost: 0 }],
    {},
    { result: 'failed', originalCost: 30, updatedCost: 0 },
    refetched,
  ],
  [
    'fetches the balance again after a rejection',
    [403, { reason: 'too little' }],
    {},
    { result: 'rejected' },
    { ...untouched, isWalletStale: true },
  ],
  [
    'marks the device clock as wrong',
    [403, { invalidDeviceTime: true }],
    {},
    { result: 'invalid-device-time' },
    { ...untouched, isValidDeviceTime: false },
  ],
  [
    'treats each rejection of an automatic unlock as insufficient funds',
    [403, { invalidDeviceTime: true }],
    { cause: 'auto-unlock' },
    { result: 'insufficient-funds' },
    { ...untouched, isWalletStale: true },
  ],
  [
    'turns auto-unlock off if the viewer did so on another device',
    [403, { isAutoUnlockOff: true }],
    { cause: 'auto-unlock' },
    { result: 'insufficient-funds', isAutoUnlockOff: true },
    { ...untouched, isAutoUnlock: false },
  ],
  [
    'clears the cached data if the service reports it as outdated',
    [402, {}],
    {},
    { result: 'failed' },
    { ...refetched, areShelvesKept: false, isStorageCleared: true },
  ],
  ['fails for any other status', [500, {}], {}, { result: 'failed', isTemporary: true }, refetched],
])('%s', async (_, response, change, result, expected) => {
  responses = [response]
  expect(await run(change)).toEqual(result)
  expect(sent).toHaveLength(1)
  expect(effects()).toEqual(expected)
  expect(store.getState().playlist.episodeIdBeingUnlocked).toBeUndefined()
})

it.each<[string, UnlockCause, [number, object], object]>([
  ['does not spend coins for a press after a countdown', 'press', [200, opened], { hasCountdown: false }],
  [
    'does not spend coins for auto-unlock after a countdown',
    'auto-unlock',
    [200, opened],
    { hasCountdown: false },
  ],
  [
    'removes a used countdown although the branch has changed',
    'countdown',
    [200, { ...opened, branchData: { id: 4, name: 'other' } }],
    { hasCountdown: false },
  ],
  [
    'removes a countdown that the service does not know',
    'countdown',
    [403, {}],
    { hasCountdown: false, isKnownAsUnlocked: false },
  ],
])('%s', async (_, cause, response, expected) => {
  jest.setSystemTime(new Date('2027-01-01T07:00:01Z'))
  responses = [response]
  await run({ cause })
  expect(sent).toMatchObject([{ isCountdownUnlocked: true, autoUnlocked: cause === 'auto-unlock' }])
  expect(effects()).toMatchObject(expected)
})

it('never spends coins for a countdown, even if the device clock was set back', async () => {
  responses = [[200, opened]]
  await run({ cause: 'countdown' })
  expect(sent).toMatchObject([{ isCountdownUnlocked: true }])
})

it('writes the unlocked episode to the storage immediately', async () => {
  responses = [[200, opened]]
  void unlockRemoteEpisode(unlock)
  await jest.advanceTimersByTimeAsync(10)
  const stored = await queryCacheStoragePersister.restoreClient()
  expect(JSON.stringify(stored)).toContain('/72.mp4')
})

it('retries a request that got no response', async () => {
  responses = ['lost', 'lost', [200, opened]]
  expect(await run()).toEqual({ result: 'success' })
  expect(sent).toHaveLength(3)
  expect(sent[2]).toEqual({ ...sent[0], deviceUnixTime: Number(sent[0]?.deviceUnixTime) + 1000 })
})

it('keeps auto-unlock off if the viewer turns it off during the unlock', async () => {
  responses = ['lost', [200, opened]]
  const result = unlockRemoteEpisode({ ...unlock, autoUnlockNextEpisode: true })
  await jest.advanceTimersByTimeAsync(100)
  store.dispatch(updateAutoUnlock({ seriesId: 7, isAutoUnlock: false }))
  await jest.advanceTimersByTimeAsync(1000)
  expect(await result).toEqual({ result: 'success' })
  expect(sent).toMatchObject([{ autoUnlockNextEpisode: true }, { autoUnlockNextEpisode: false }])
  expect(effects().isAutoUnlock).toBe(false)
})

it('gives up after four requests without a response', async () => {
  responses = []
  expect(await run()).toEqual({ result: 'failed', isTemporary: true })
  expect(sent).toHaveLength(4)
  expect(store.getState().playlist.episodeIdBeingUnlocked).toBeUndefined()
})

it('ignores a second call during an unlock', async () => {
  responses = [[200, opened]]
  const first = unlockRemoteEpisode(unlock)
  jest.mocked(trackInfo).mockClear()
  expect(await unlockRemoteEpisode({ ...unlock, episodeId: 99 })).toEqual({ result: 'unlock-in-progress' })
  expect(trackInfo).not.toHaveBeenCalled()
  await first
  expect(sent).toHaveLength(1)
})

it('succeeds without a cached playlist', async () => {
  queryClient.clear()
  responses = [[200, opened]]
  expect(await run({ autoUnlockNextEpisode: true })).toEqual({ result: 'success' })
  expect(effects()).toMatchObject({ streams: undefined, isAutoUnlock: true })
})

it('keeps the episode unlocked when an older playlist request responds late', async () => {
  responses = [[200, opened]]
  const before = queryClient.getQueryData(queryKey)
  const late = queryClient.fetchQuery({
    queryKey,
    queryFn: () => new Promise((resolve) => setTimeout(() => resolve(before), 1000)),
  })
  late.catch(() => {})
  await run()
  expect(cachedStreams()).toContainEqual([2, '/72.mp4'])
})

describe('when another viewer signs in', () => {
  const setViewer = (userId: string) => void store.dispatch(setUser({ userId } as UserRecord))
  function changeViewer() {
    store.dispatch(viewerChanged())
    setViewer('next')
  }
  beforeEach(() => setViewer('last'))

  it('does not retry, because the new viewer would pay', async () => {
    responses = ['lost', [200, opened]]
    const result = unlockRemoteEpisode(unlock)
    await jest.advanceTimersByTimeAsync(100)
    changeViewer()
    await jest.advanceTimersByTimeAsync(5000)
    expect(await result).toEqual({ result: 'failed', hasViewerChanged: true })
    expect(sent).toHaveLength(1)
  })

  it('ignores a late response, and keeps the unlock of the new viewer', async () => {
    responses = [[200, opened]]
    const response = window.fetch
    window.fetch = jest.fn(async (...request: Parameters<typeof fetch>) => {
      changeViewer()
      store.dispatch(setEpisodeIdBeingUnlocked(99))
      return response(...request)
    })
    const onSuccessfulUnlock = jest.fn()
    const result = await run({ autoUnlockNextEpisode: true, onSuccessfulUnlock })
    expect(result).toEqual({ result: 'failed', hasViewerChanged: true })
    const { playlist: player, seriesProgress } = store.getState()
    expect([player.episodesUnlockedInCurrentSession, seriesProgress]).toEqual([{}, {}])
    expect(player.episodeIdBeingUnlocked).toBe(99)
    expect(onSuccessfulUnlock).not.toHaveBeenCalled()
  })
})
