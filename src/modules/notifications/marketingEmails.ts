import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { api } from '@/client/serviceClient'
import { useAppDispatch } from '@/state/hooks'
import { setSubscribedToMarketingEmails } from '@/state/slices/persistedLocalDataSlice'

/** Changes the choice at once, and takes it back when the service refuses. */
export function useSubscribeToMarketingEmailsMutation() {
  const dispatch = useAppDispatch()
  const { mutate } = api.v1.profile.subscribeToMarketingEmails.useMutation({
    onMutate: ({ body }) => void dispatch(setSubscribedToMarketingEmails(body)),
    onError: (error, { body }) => {
      dispatch(setSubscribedToMarketingEmails({ subscribe: !body.subscribe }))
      sendErrorToSentry({ name: 'SubscribeToMarketingEmailsError', error })
    },
  })
  return mutate
}

/** "yes": the viewer receives them; "empty": they have made no choice. */
export async function marketingChannelSubscribeStatus() {
  const { status, body } = await api.v1.profile.marketingChannelSubscribeStatus.query()
  if (status !== 200) throw new Error('Failed to get Iterable user')
  return body.value
}
