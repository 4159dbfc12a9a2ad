import { useEffect } from 'react'
import type { DiscoveryShelvesResponse } from '@/contract/records/series'
import { refreshSeriesProgress } from '@/modules/series'
import { STARTED_AT } from '@/platform/startStamp'
import { ONBOARDING_FLOW_SOURCE } from '@/state/appConstants'
import { useUser } from '@/state/hooks'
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
}
