import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { queryClient } from '@/client/queryClient'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import type { RewardClaimResult } from '@/contract/records/rewards'
import { useSession, useUser } from '@/state/hooks'

/** Claims the reward when the screen opens, and again if another viewer signs in. Calls `onFail` if the claim fails. */
export function useClaim(name: string | undefined, onFail: () => void) {
  const { isAppReady } = useSession()
  const { userId } = useUser()
  const [result, setResult] = useState<RewardClaimResult>()
  const fail = useEffectEvent(onFail)
  /**
   * The viewer and the reward of the last claim. Don't send the same claim twice, because the service would respond
   * that the reward is already claimed.
   */
  const latest = useRef('')
  const isMounted = useRef(false)

  useEffect(() => {
    if (!isAppReady) return
    if (!name) return fail()
    const claim = `${userId} ${name}`
    if (!userId || claim === latest.current) return
    latest.current = claim
    setResult(undefined)
    requestReward(name, userId).then((claimResult) => {
      if (!isMounted.current || latest.current !== claim) return
      if (claimResult) setResult(claimResult)
      else fail()
    })
  }, [isAppReady, name, userId])
  useEffect(() => {
    isMounted.current = true
    return () => {
      isMounted.current = false
    }
  }, [])

  return result
}

async function requestReward(name: string, userId: string) {
  try {
    const response = await api.v2.reward.claimReward.mutate({ body: { name } })
    if (response.status !== 200) return undefined
    void queryClient.invalidateQueries(queryKeys.wallet.get(userId))
    return response.body.content && response.body
  } catch {
    return undefined
  }
}
