import { takeBelongingsAlong } from '@/modules/account'
import { sendEvent } from '@/modules/crm'

interface Login {
  anonymousUserId: string
  accountId: string
}

/** The account is signed in by now: the request for what the anonymous viewer had proves it with its own token. */
export async function handleLoginSideEffects({ anonymousUserId, accountId }: Login) {
  void sendEvent({ eventName: 'loggedIn' })
  await takeBelongingsAlong({ from: anonymousUserId, to: accountId })
}
