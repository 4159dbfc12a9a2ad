import { ViewerChangedError } from '@/client/contractClient'
import { api } from '@/client/serviceClient'
import type { UnlockEpisodeBody } from '@/contract/records/unlock'
import { wait } from '@/platform/network/wait'

const PAUSE_BETWEEN_REQUESTS = 500

interface UnlockRequest {
  params: { seriesId: number; episodeId: number }
  body: UnlockEpisodeBody
  /** How often a request without an answer is sent again: the service charges an episode only once. */
  retries: number
  /** Who has asked: nobody else pays for it. */
  viewerId: string
}

export async function requestUnlockRemoteEpisode({ params, body, retries, viewerId }: UnlockRequest) {
  for (let left = retries; ; left--) {
    try {
      return await api.v5.series.episode.unlock.mutate({
        params,
        body,
        viewerId,
        fetchOptions: { cache: 'no-cache' },
      })
    } catch (cause) {
      if (cause instanceof ViewerChangedError) throw cause
      if (left <= 0) throw new Error('Failed to unlock episode after multiple attempts', { cause })
    }
    await wait(PAUSE_BETWEEN_REQUESTS)
  }
}
