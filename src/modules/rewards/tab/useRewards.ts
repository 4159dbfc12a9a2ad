import { useEffect, useState } from 'react'
import { queryKeys } from '@/client/queryKeys'
import { api } from '@/client/serviceClient'
import type { RewardEntry } from '@/contract/records/rewards'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { VERIFIED_EMAIL_COINS_REWARD } from '@/state/appConstants'
import { useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { createBookingLink, useUserCallsUrl } from '../userCall/bookingLink'
import { useUpdatesUserCallsConfig } from '../userCall/useUpdatesUserCallsConfig'

const FLAG_TIMEOUT_MS = 3000

/** The reward for verifying the email address. The app adds it to the rewards that the service returns. */
function useEmailReward(): RewardEntry {
  const { t } = useTranslation()
  const { dbMetadata } = useUser()
  return {
    id: 'email-verification',
    coins: VERIFIED_EMAIL_COINS_REWARD,
    bonus: 0,
    claimed: Boolean(dbMetadata?.emailVerifiedAt),
    autoClaim: false,
    logo: 'envelope',
    link: '/',
    content: {
      headline: t('email-verification:headline'),
      actionName: t('rewards:claim'),
      disabledActionName: t('rewards:claimed'),
    },
  }
}

/**
 * Returns the service's rewards in their original order, including claimed ones. An A/B test adds the email reward at
 * the top.
 */
export function useRewards() {
  const { userId, email } = useUser()
  const language = useCurrentLanguage()
  const { queryKey } = queryKeys.reward.getRewards(userId, language)
  const { data, failureCount, errorUpdateCount } = api.v1.reward.getRewards.useQuery({
    queryKey,
    enabled: userId !== '',
  })
  const emailReward = useEmailReward()
  const { isReady: areFlagsReady, isVariant: hasEmailReward } = useSafeABTest('testEmailVerificationV3')
  const { canItBeApplied: isCallOffered } = useUpdatesUserCallsConfig()
  const address = useUserCallsUrl()

  // Wait for the flags before showing the list: they can add a card at the top, which would move the others.
  const [hasTimedOut, setHasTimedOut] = useState(false)
  useEffect(() => {
    if (areFlagsReady) return
    const timer = setTimeout(() => setHasTimedOut(true), FLAG_TIMEOUT_MS)
    return () => clearTimeout(timer)
  }, [areFlagsReady])

  const offered = (data?.body ?? []).map((entry): RewardEntry => {
    if (entry.id !== 'user-calls' || !isCallOffered) return entry
    const link = createBookingLink(address, { userId, email, campaign: 'rewards_screen' })
    return { ...entry, coins: 0, bonus: 0, autoClaim: false, link }
  })
  // Don't wait for the rewards of the service if the first request has failed. The list can show the email reward while
  // the request is retried.
  const isFirstRequestPending = !data && failureCount + errorUpdateCount === 0
  return {
    rewards: hasEmailReward ? [emailReward, ...offered] : offered,
    isLoading: isFirstRequestPending || !(areFlagsReady || hasTimedOut),
    queryKey,
  }
}
