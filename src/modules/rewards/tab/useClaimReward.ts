import { router } from 'expo-router'
import { useState } from 'react'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { trackInfo } from '@/analytics/trackInfo'
import { ViewerChangedError } from '@/client/contractClient'
import { api } from '@/client/serviceClient'
import { openOutside } from '@/components/openOutside'
import type { RewardEntry } from '@/contract/records/rewards'
import { sendEmailVerification } from '@/modules/account'
import { openNotificationSettings } from '@/platform/pushes/notificationPermission'
import { alert } from '@/platform/ui/dialogs'
import { useUser } from '@/state/hooks'
import { i18n } from '@/texts/i18n'

/**
 * Claims the reward and returns the status of the service's response. If there is no response, shows an error and
 * returns 0.
 */
async function recordClaim(entry: RewardEntry) {
  try {
    const { status } = await api.v1.reward.claimReward.mutate({ body: { name: entry.id } })
    return status
  } catch (error) {
    // Don't show the error, because another viewer has signed in since the claim.
    if (error instanceof ViewerChangedError) return 0
    sendErrorToSentry({ name: 'RewardClaimError', error, context: { extra: { ...entry } } })
    alert(i18n.t('errors:something_went_wrong'), i18n.t('errors:please_try_again_later'), [
      { text: i18n.t('ui:ok') },
    ])
    return 0
  }
}

/** Opens the page or the settings where the viewer earns the reward. */
function goToTask({ id, link }: RewardEntry, hasProviderIdentity: boolean) {
  if (id === 'turn-on-notifications') {
    openNotificationSettings().catch(() => {})
  } else if (id !== 'email-verification') {
    openOutside(link)
  } else if (hasProviderIdentity) {
    void sendEmailVerification({ resend: true })
    router.push({ pathname: '/verify-email', params: { source: 'rewards' } })
  } else {
    router.push({ pathname: '/sign-in', params: { source: 'reward-item' } })
  }
}

/** Claims the reward of one card. `onClaimReward` is only called if the claim has succeeded. */
export function useClaimReward(entry: RewardEntry, onClaimReward: (entry: RewardEntry) => void) {
  const { hasProviderIdentity } = useUser()
  const [isBusy, setIsBusy] = useState(false)

  async function claim() {
    const { id, link, autoClaim } = entry
    setIsBusy(true)
    trackInfo('reward-claim-start', { link, id })
    const status = autoClaim ? await recordClaim(entry) : 200
    const isDone = status === 200
    if (isDone) trackInfo('reward-claim-success', { link, id })
    // Without a response (status 0) there is probably no connection, so the page of the task would not load.
    if (status) goToTask(entry, hasProviderIdentity)
    setIsBusy(false)
    if (isDone) onClaimReward(entry)
  }
  return { claim, isBusy: isBusy && !entry.claimed }
}
