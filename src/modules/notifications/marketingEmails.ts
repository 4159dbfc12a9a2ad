import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { ViewerChangedError } from '@/client/contractClient'
import { api } from '@/client/serviceClient'
import { setSubscribedToMarketingEmails } from '@/state/slices/persistedLocalDataSlice'
import { store } from '@/state/store'

/** Updates the setting immediately, and reverts it if the request fails. */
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

/** "yes" if the viewer receives marketing mails, "empty" if they have never chosen. */
export async function marketingChannelSubscribeStatus() {
  const { status, body } = await api.v1.profile.marketingChannelSubscribeStatus.query()
  if (status !== 200) throw new Error('Failed to get Iterable user')
  return body.value
}
