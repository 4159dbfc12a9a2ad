import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import { useUser } from '@/state/hooks'

/** Fetches the viewer's coins and bonus coins. `wallet` is undefined until they have loaded. */
export function useWallet({ staleTime }: { staleTime?: number } = {}) {
  const { userId } = useUser()
  const { data, isError, isFetching, refetch } = api.v2.profile.wallet.useQuery({
    queryKey: queryKeys.wallet.get(userId).queryKey,
    staleTime,
    enabled: userId !== '',
  })
  const { coinsBalance = 0, bonus = 0 } = data?.body ?? {}
  return {
    wallet: data && { coinsBalance, bonus, total: coinsBalance + bonus },
    isError,
    isFetching,
    refetch,
  }
}

/** Screens that show the balance then fetch it again. */
export const invalidateWalletQuery = ({ userId }: { userId: string }) =>
  void queryClient.invalidateQueries(queryKeys.wallet.get(userId))
