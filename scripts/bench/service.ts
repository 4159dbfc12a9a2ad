// Measures the local service with 50 viewers at the same time: how long it takes to start, and to respond.
import type { SeriesPlaylist } from '@/contract/records/playlist'
import type { DiscoveryShelvesResponse } from '@/contract/records/series'
import { startLocalService } from '../../e2e/helpers/localService'

/**
 * With 4 rounds each, this makes 200 calls for the shelves and 200 for the playlist.
 */
const VIEWERS = 50
const ROUNDS = 4

/**
 * Response times by name of the call, shared by all viewers.
 */
const times = new Map<string, number[]>()

async function main() {
  // The first time covers both the start of the service and its first response.
  const started = performance.now()
  const service = await startLocalService()
  await fetch(`${service.url}/api/frontend`)
  console.log(`first response after ${Math.round(performance.now() - started)} ms`)

  // `route` holds the method and the path, separated by a space. The measured time includes
  // reading the body.
  async function call<T>(name: string, token: string, route: string, body?: object): Promise<T> {
    const [method, path] = route.split(' ')
    const sentAt = performance.now()
    const response = await fetch(`${service.url}/api/qnv${path}`, {
      method,
      headers: {
        authorization: `Bearer ${token}`,
        'user-id': '',
        'device-id': 'bench',
        ...(body && { 'content-type': 'application/json' }),
      },
      body: JSON.stringify(body),
    })
    const result = await response.json()
    // The body is parsed before this check, so the error can show the service's answer. A failed
    // call rejects `Promise.all` and ends the run.
    if (!response.ok) throw new Error(`${route}: ${response.status} ${JSON.stringify(result)}`)
    // There is no `await` between reading and writing the list, so simultaneous viewers can't lose
    // each other's times.
    times.set(name, [...(times.get(name) ?? []), performance.now() - sentAt])
    return result
  }

  async function signUp() {
    const response = await fetch(
      `${service.url}/identitytoolkit.googleapis.com/v1/accounts:signUp?key=demo`,
      {
        method: 'POST',
        headers: { 'content-type': 'application/json' },
        body: JSON.stringify({ returnSecureToken: true }),
      },
    )
    const { idToken, localId } = await response.json()
    // Grants the coins before the token is handed out, so they are there when `watch` unlocks an
    // episode.
    await service.grant(localId, { coins: 1000 })
    return idToken as string
  }

  async function watch(token: string) {
    for (let round = 0; round < ROUNDS; round++) {
      const { shelves } = await call<DiscoveryShelvesResponse>('shelves', token, 'GET /v4/discovery/shelves')
      // Each round takes another series of the first shelf, so an unlock in one round doesn't open
      // the episode needed in the next.
      const seriesId = shelves[0]?.data[round]?.id
      const playlist = await call<SeriesPlaylist>('playlist', token, `GET /v4/series/${seriesId}/playlist`)
      const locked = playlist.playlistItems.at(-1)?.data
      if (!locked || locked.protectedStreamUrl) continue
      await call('unlock', token, `PUT /v5/series/${seriesId}/episode/${locked.id}/unlock`, {
        branchId: playlist.branchData.id,
        branchName: playlist.branchData.name,
        episodeNumber: locked.number,
        cost: locked.cost,
        autoUnlocked: false,
        autoUnlockNextEpisode: false,
        deviceUnixTime: Date.now(),
      })
    }
  }

  const tokens = await Promise.all(Array.from({ length: VIEWERS }, signUp))
  // Starts only when everyone has signed up, so signing up doesn't slow down the measured calls.
  await Promise.all(tokens.map(watch))
  for (const [name, values] of times) {
    values.sort((a, b) => a - b)
    // Relies on the sorting above. With 200 values, 0.5 picks index 100 and 0.95 picks index 190.
    const percentile = (share: number) => Math.round(values[Math.floor(values.length * share)] ?? Number.NaN)
    console.log(
      `${name}: median ${percentile(0.5)} ms, 95 % under ${percentile(0.95)} ms (${values.length} calls)`,
    )
  }
  await service.close()
}

main()
