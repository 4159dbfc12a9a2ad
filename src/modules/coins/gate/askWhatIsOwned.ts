import { playlistQuery } from '@/client/playlistQuery'
import { queryKeys } from '@/client/queryKeys'
import { api, queryClient } from '@/client/serviceClient'
import type { PlayerSeries } from '@/contract/records/playlist'
import { store } from '@/state/store'

/** Whoever waits for the answer has pressed a button: one request each will do. */
const now = { staleTime: 0, retry: false }

/** Asks the service anew whether the episode is open, and for all coins; without an answer nobody knows them. */
export async function askWhatIsOwned({ seriesId }: PlayerSeries, episodeId: number) {
  const { userId } = store.getState().user
  const [playlist, wallet] = await Promise.allSettled([
    queryClient.fetchQuery({ ...playlistQuery({ userId, seriesId }), ...now }),
    queryClient.fetchQuery({
      ...queryKeys.wallet.get(userId),
      queryFn: () => api.v2.profile.wallet.queryOrFail(),
      ...now,
    }),
  ])
  const items = playlist.status === 'fulfilled' ? playlist.value.body.playlistItems : []
  const { coinsBalance = 0, bonus = 0 } = wallet.status === 'fulfilled' ? wallet.value.body : {}
  return {
    isEpisodeOpen: items.some(({ data }) => data.id === episodeId && Boolean(data.protectedStreamUrl)),
    total: wallet.status === 'fulfilled' ? coinsBalance + bonus : undefined,
  }
}
