import { useEffect } from 'react'
import { queryKeys } from '@/client/queryKeys'
import { queryClient } from '@/client/serviceClient'
import type { DiscoveryShelvesResponse } from '@/contract/records/series'
import { refreshSeriesProgress } from '@/modules/series'
import { STARTED_AT } from '@/platform/startStamp'
import { ONBOARDING_FLOW_SOURCE } from '@/state/appConstants'
import { useAppSelector, useUser } from '@/state/hooks'
import { store } from '@/state/store'
import { getProgressWhenAsked } from '../shelvesQuery'

/**
 * The time of the latest answer whose progress was looked at. It starts with the run: an answer kept from an
 * earlier one is older than what the viewer has watched since.
 */
let latestAnswerAt = STARTED_AT

interface Takeover {
  answer: DiscoveryShelvesResponse | undefined
  /** When the answer arrived, in ms since the epoch. */
  answeredAt: number
  /** Where the home screen was opened from. */
  source: string | undefined
}

/** Each answer's progress replaces what the device holds, once. */
export function useProgressTakeover({ answer, answeredAt, source }: Takeover) {
  const { userId } = useUser()

  useEffect(() => {
    if (!answer || answeredAt <= latestAnswerAt) return
    latestAnswerAt = answeredAt
    const { seriesInProgress, seriesIdsThatWereMigrated } = answer
    if (!seriesInProgress || source === ONBOARDING_FLOW_SOURCE) return
    refreshSeriesProgress({
      userId,
      seriesInProgress,
      seriesIdsThatWereMigrated,
      progressWhenAsked: getProgressWhenAsked(),
    })
  }, [answer, answeredAt, source, userId])

  // What the service has missed goes out with its next answer: once the line is back, that shouldn't wait until
  // the shelves are old.
  const isReachable = useAppSelector(({ network }) => network.isInternetReachable)
  useEffect(() => {
    const hasUnsent = Object.values(store.getState().seriesProgress).some((progress) => progress.isUnsent)
    if (!isReachable || !hasUnsent) return
    void queryClient.invalidateQueries({ queryKey: queryKeys.shelves.all._def }, { cancelRefetch: false })
  }, [isReachable])
}
