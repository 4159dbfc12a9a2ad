import { retryWhileUnreachable } from '@/client/retry'
import { api, STARTUP_TIMEOUT_MS } from '@/client/serviceClient'
import { signIn } from '@/client/signIn'
import { refreshViewer } from '@/client/viewerChange'
import { localStorage } from '@/state/storage/localStorage'

/**
 * Each transfer is stored as "fromUserId toUserId". The first space separates the ids, because `fromUserId` never
 * contains one.
 */
const getPendingTransfers = () => localStorage.get('belongingsLeftBehind') ?? []
const savePendingTransfers = (transfers: string[]) => localStorage.save('belongingsLeftBehind', transfers)

/**
 * Requests all pending transfers to the signed-in account. Rejects if the service doesn't respond, and keeps the
 * transfer for a retry.
 */
async function requestTransfers() {
  for (const transfer of getPendingTransfers()) {
    const fromUserId = transfer.slice(0, transfer.indexOf(' '))
    if (transfer !== `${fromUserId} ${signIn.currentUser()?.uid}`) continue
    const request = { body: { fromUserId }, timeoutMs: STARTUP_TIMEOUT_MS }
    const { status, body } = await api.v3.user.transferUser.mutate(request)
    if (status !== 200) throw new Error(`The transfer got status ${status}`)
    // The service has refused the transfer. Don't remove it, so that the next launch requests it again.
    if (!body.success) continue
    savePendingTransfers(getPendingTransfers().filter((other) => other !== transfer))
    refreshViewer()
  }
}

/** Retries until the service has responded, or another viewer has signed in. */
export async function resumePendingTransfers() {
  const userId = signIn.currentUser()?.uid
  await retryWhileUnreachable(
    () =>
      requestTransfers().then(
        () => 'transferred',
        () => 'unreachable',
      ),
    () => signIn.currentUser()?.uid !== userId,
  )
}

/**
 * Transfers an anonymous viewer's coins and progress to the account that they have just signed in to. Rejects if the
 * service doesn't respond. The request is then retried in the background, and at the next launches.
 */
export async function transferAnonymousData({ from, to }: { from: string; to: string }) {
  savePendingTransfers([...getPendingTransfers(), `${from} ${to}`])
  try {
    await requestTransfers()
  } catch (error) {
    void resumePendingTransfers()
    throw error
  }
}
