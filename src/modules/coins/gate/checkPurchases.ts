import { playlistQuery } from '@/client/playlistQuery'
import { queryKeys } from '@/client/queryKeys'
import { api, queryClient } from '@/client/serviceClient'
import type { PlayerSeries } from '@/contract/records/playlist'
import { store } from '@/state/store'

/** Doesn't retry, because the viewer has pressed a button and waits for the result. */
const refetchOptions = { staleTime: 0, retry: false }

/** Asks the service whether the episode is unlocked, and for the viewer's balance. */
export async function checkPurchases({ seriesId }: PlayerSeries, episodeId: number) {
  const { userId } = store.getState().user
  const [playlist, wallet] = await Promise.allSettled([
    queryClient.fetchQuery({ ...playlistQuery({ userId, seriesId }), ...refetchOptions }),
    queryClient.fetchQuery({
      ...queryKeys.wallet.get(userId),
      queryFn: () => api.v2.profile.wallet.queryOrFail(),
      ...refetchOptions,
    }),
  ])
  const items = playlist.status === 'fulfilled' ? playlist.value.body.playlistItems : []
  const { coinsBalance = 0, bonus = 0 } = wallet.status === 'fulfilled' ? wallet.value.body : {}
  return {
    isEpisodeOpen: items.some(({ data }) => data.id === episodeId && Boolean(data.protectedStreamUrl)),
    total: wallet.status === 'fulfilled' ? coinsBalance + bonus : undefined,
  }
}
