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

/** Claims the reward. Shows an error if there is no response. */
async function sendClaim(entry: RewardEntry) {
  try {
    const { status } = await api.v1.reward.claimReward.mutate({ body: { name: entry.id } })
    return status === 200 ? 'claimed' : 'refused'
  } catch (error) {
    if (error instanceof ViewerChangedError) return 'viewer changed'
    sendErrorToSentry({ name: 'RewardClaimError', error, context: { extra: { ...entry } } })
    alert(i18n.t('errors:something_went_wrong'), i18n.t('errors:please_try_again_later'), [
      { text: i18n.t('ui:ok') },
    ])
    return 'no response'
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
    const outcome = autoClaim ? await sendClaim(entry) : 'no claim needed'
    const isDone = outcome === 'claimed' || outcome === 'no claim needed'
    if (isDone) trackInfo('reward-claim-success', { link, id })
    // Without a response there is probably no connection, so the page of the task would not load.
    if (isDone || outcome === 'refused') goToTask(entry, hasProviderIdentity)
    setIsBusy(false)
    if (isDone) onClaimReward(entry)
  }
  return { claim, isBusy: isBusy && !entry.claimed }
}
