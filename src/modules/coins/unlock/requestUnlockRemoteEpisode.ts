import { ViewerChangedError } from '@/client/contractClient'
import { api } from '@/client/serviceClient'
import type { UnlockEpisodeBody } from '@/contract/records/unlock'
import { wait } from '@/platform/network/wait'

const RETRY_DELAY_MS = 500

interface UnlockRequest {
  params: { seriesId: number; episodeId: number }
  /** Called for each attempt, because the phone may sleep in between, and a countdown may end. */
  body: () => UnlockEpisodeBody
  retries: number
  /** The viewer who unlocks the episode. The request fails if another viewer signs in while it is running. */
  viewerId: string
}

/** Retries requests that got no response. This is safe, because the service never charges twice for an episode. */
export async function requestUnlockRemoteEpisode({ params, body, retries, viewerId }: UnlockRequest) {
  for (let retriesLeft = retries; ; retriesLeft--) {
    try {
      return await api.v5.series.episode.unlock.mutate({
        params,
        body: body(),
        viewerId,
        fetchOptions: { cache: 'no-cache' },
      })
    } catch (cause) {
      if (cause instanceof ViewerChangedError) throw cause
      if (retriesLeft === 0) throw new Error('Failed to unlock episode after multiple attempts', { cause })
    }
    await wait(RETRY_DELAY_MS)
  }
}
