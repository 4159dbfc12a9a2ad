import { useEffect, useState } from 'react'
import { useValueAsRef } from '@/components/useValueAsRef'
import { updateUserProfile } from '@/modules/crm'
import { THROTTLE_TIME_FOR_ITERABLE_WRAPPER } from '@/state/appConstants'
import { useUser } from '@/state/hooks'
import { createThrottle } from '@/state/throttle'

/** Updates the coin balance in the viewer's CRM profile. */
export function useCrmBalance(coinsBalance: number | undefined) {
  const { userId } = useUser()
  const latest = useValueAsRef(coinsBalance)
  const [report] = useState(() =>
    createThrottle(() => {
      void updateUserProfile({ coinsBalance: latest.current, lastActive: new Date().toISOString() })
    }, THROTTLE_TIME_FOR_ITERABLE_WRAPPER),
  )

  // biome-ignore lint/correctness/useExhaustiveDependencies: another viewer may have the same balance
  useEffect(() => {
    if (coinsBalance !== undefined) report.call()
  }, [coinsBalance, userId, report])
  useEffect(() => () => report.drop(), [report])
}
