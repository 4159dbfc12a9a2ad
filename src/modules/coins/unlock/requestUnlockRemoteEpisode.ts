import { ViewerChangedError } from '@/client/contractClient'
import { api } from '@/client/serviceClient'
import type { UnlockEpisodeBody } from '@/contract/records/unlock'
import { wait } from '@/platform/network/wait'
import { selectAutoUnlockChoice } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'
import { getCurrentTimezoneOffset } from '@/state/timezone'
import { isCountdownOver } from '../countdown/isCountdownOver'
import { getOverriddenVariant } from '../overriddenVariant'
import type { SentUnlock } from './unlockRemoteEpisode'

const RETRY_DELAY_MS = 500

/**
 * Created for each attempt: in between, the phone may sleep, a countdown may end, or the viewer may turn auto-unlock off.
 */
function createBody(unlock: SentUnlock): UnlockEpisodeBody {
  const { seriesId, branchId, branchName, episodeNumber, cost, autoUnlocked, autoUnlockNextEpisode } = unlock
  return {
    branchId,
    branchName,
    episodeNumber,
    cost,
    autoUnlocked,
    autoUnlockNextEpisode: selectAutoUnlockChoice(store.getState(), seriesId) ?? autoUnlockNextEpisode,
    isCountdownUnlocked: unlock.isCountdownUnlocked || isCountdownOver(seriesId),
    deviceUnixTime: Date.now(),
    userTimezoneOffset: getCurrentTimezoneOffset(),
    overrideTestWaitTimerMetadataVariant: getOverriddenVariant('testWaitTimerMetadata'),
    overrideTestPricingVariant: getOverriddenVariant('testEpisodePricing'),
  }
}

/**
 * Retries requests that got no response. This is safe, because the service never charges twice for an episode. Fails if
 * another viewer signs in during the request.
 */
export async function requestUnlockRemoteEpisode(unlock: SentUnlock, viewerId: string, retries = 3) {
  const { seriesId, episodeId } = unlock
  for (let retriesLeft = retries; ; retriesLeft--) {
    try {
      return await api.v5.series.episode.unlock.mutate({
        params: { seriesId, episodeId },
        body: createBody(unlock),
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

export type UnlockResponse = Awaited<ReturnType<typeof requestUnlockRemoteEpisode>>
