import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { queryKeys } from '@/client/queryKeys'
import { api, queryClient } from '@/client/serviceClient'
import type { RewardClaimResult } from '@/contract/records/rewards'
import { useSession, useUser } from '@/state/hooks'

/** Claims a reward once for each viewer; whoever gets none is sent away without a word. */
export function useClaim(name: string | undefined, onFail: () => void) {
  const { isAppReady } = useSession()
  const { userId } = useUser()
  const [result, setResult] = useState<RewardClaimResult>()
  const fail = useEffectEvent(onFail)
  /** The claim that the screen waits for: a second one of the same reward would be told that it is gone. */
  const latest = useRef('')
  const isOpen = useRef(false)

  useEffect(() => {
    if (!isAppReady) return
    if (!name) return fail()
    const claim = `${userId} ${name}`
    if (!userId || claim === latest.current) return
    latest.current = claim
    setResult(undefined)
    requestReward(name, userId).then((answer) => {
      if (!isOpen.current || latest.current !== claim) return
      if (answer) setResult(answer)
      else fail()
    })
  }, [isAppReady, name, userId])
  useEffect(() => {
    isOpen.current = true
    return () => {
      isOpen.current = false
    }
  }, [])

  return result
}

async function requestReward(name: string, userId: string) {
  try {
    const answer = await api.v2.reward.claimReward.mutate({ body: { name } })
    if (answer.status !== 200) return undefined
    void queryClient.invalidateQueries(queryKeys.wallet.get(userId))
    return answer.body.content && answer.body
  } catch {
    return undefined
  }
}
