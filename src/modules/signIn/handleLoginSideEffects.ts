import { transferAnonymousData } from '@/modules/account'
import { sendEvent } from '@/modules/crm'

interface Login {
  anonymousUserId: string
  accountId: string
}

/** Call this after the account has signed in, because the transfer is authorized by the account's token. */
export async function handleLoginSideEffects({ anonymousUserId, accountId }: Login) {
  void sendEvent({ eventName: 'loggedIn' })
  await transferAnonymousData({ from: anonymousUserId, to: accountId })
}
