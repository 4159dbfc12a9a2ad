import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { ViewerChangedError } from '@/client/contractClient'
import { api } from '@/client/serviceClient'
import { setSubscribedToMarketingEmails } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'

/**
 * Subscribes the viewer to marketing e-mails, or unsubscribes them. Updates the setting immediately, and reverts it if
 * the request fails.
 */
export function useSubscribeToMarketingEmailsMutation() {
  const { mutate } = api.v1.profile.subscribeToMarketingEmails.useMutation({
    onMutate: ({ body }) => void store.dispatch(setSubscribedToMarketingEmails(body)),
    onError: (error, { body }) => {
      if (error instanceof ViewerChangedError) return
      store.dispatch(setSubscribedToMarketingEmails({ subscribe: !body.subscribe }))
      sendErrorToSentry({ name: 'SubscribeToMarketingEmailsError', error })
    },
  })
  return mutate
}

/** Returns "yes" or "no", or "empty" if the viewer has never chosen whether to receive marketing e-mails. */
export async function marketingChannelSubscribeStatus() {
  const { status, body } = await api.v1.profile.marketingChannelSubscribeStatus.query()
  if (status !== 200) throw new Error('Failed to get Iterable user')
  return body.value
}
