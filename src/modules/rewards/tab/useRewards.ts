import { useEffect, useState } from 'react'
import { queryKeys } from '@/client/queryKeys'
import { api, refetchAfterFailure } from '@/client/serviceClient'
import type { RewardEntry } from '@/contract/records/rewards'
import { useCurrentLanguage } from '@/flags/useCurrentLanguage'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { VERIFIED_EMAIL_COINS_REWARD } from '@/state/appConstants'
import { useUser } from '@/state/hooks'
import { useTranslation } from '@/texts/useTranslation'
import { createBookingLink, useUserCallsUrl } from '../userCall/bookingLink'
import { useUpdatesUserCallsConfig } from '../userCall/useUpdatesUserCallsConfig'

const LONGEST_WAIT = 3000

/** The app's own entry, which leads to the verification of the e-mail address. */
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

/** All that the viewer can earn, claimed or not, in the service's order. */
export function useRewards() {
  const { userId, email } = useUser()
  const language = useCurrentLanguage()
  const { queryKey } = queryKeys.reward.getRewards(userId, language)
  const { data, failureCount, errorUpdateCount } = api.v1.reward.getRewards.useQuery({
    queryKey,
    enabled: userId !== '',
    refetchInterval: refetchAfterFailure,
  })
  const emailReward = useEmailReward()
  const { isReady: areFlagsKnown, isVariant: hasEmailReward } = useSafeABTest('testEmailVerificationV3')
  const { canItBeApplied: isCallOffered } = useUpdatesUserCallsConfig()
  const address = useUserCallsUrl()

  // The flags add a card at the top, which would push the others away from under a thumb.
  const [hasWaited, setHasWaited] = useState(false)
  useEffect(() => {
    if (areFlagsKnown) return
    const timer = setTimeout(() => setHasWaited(true), LONGEST_WAIT)
    return () => clearTimeout(timer)
  }, [areFlagsKnown])

  const offered = (data?.body ?? []).map((entry): RewardEntry => {
    if (entry.id !== 'user-calls' || !isCallOffered) return entry
    const link = createBookingLink(address, { userId, email, campaign: 'rewards_screen' })
    return { ...entry, coins: 0, bonus: 0, autoClaim: false, link }
  })
  // Without the service's rewards the app's own one stands alone until they come.
  const isAnswerAwaited = !data && failureCount + errorUpdateCount === 0
  return {
    rewards: hasEmailReward ? [emailReward, ...offered] : offered,
    isAwaited: isAnswerAwaited || !(areFlagsKnown || hasWaited),
    queryKey,
  }
}
