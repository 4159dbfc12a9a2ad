import { api } from '@/client/serviceClient'
import { handleViewerChange } from '@/client/viewerChange'
import { sendEvent } from '@/modules/crm'

/**
 * Takes along what the anonymous viewer had. The account is signed in by now: the request proves it with its own
 * token. What was fetched for it in the meantime is asked for again.
 */
export async function handleLoginSideEffects({ anonymousUserId }: { anonymousUserId: string }) {
  void sendEvent({ eventName: 'loggedIn' })
  const { body } = await api.v3.user.transferUser.mutate({ body: { fromUserId: anonymousUserId } })
  if (body.success) await handleViewerChange()
}
