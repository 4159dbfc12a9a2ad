import { retryWhileUnreachable } from '@/client/retry'
import { api, STARTUP_TIMEOUT_MS } from '@/client/serviceClient'
import { signIn } from '@/client/signIn'
import { handleViewerChange } from '@/client/viewerChange'
import { localStorage } from '@/state/storage/localStorage'

/** Each as "from to": the id of an anonymous viewer has no blanks. */
const getLeftBehind = () => localStorage.get('belongingsLeftBehind') ?? []
const saveLeftBehind = (entries: string[]) => localStorage.save('belongingsLeftBehind', entries)

/** Asks once for what belongs to the account of the moment. What gets no answer waits on, and makes it reject. */
async function ask() {
  for (const entry of getLeftBehind()) {
    const fromUserId = entry.slice(0, entry.indexOf(' '))
    if (entry !== `${fromUserId} ${signIn.currentUser()?.uid}`) continue
    const request = { body: { fromUserId }, timeoutMs: STARTUP_TIMEOUT_MS }
    const { status, body } = await api.v3.user.transferUser.mutate(request)
    if (status !== 200) throw new Error(`The transfer got status ${status}`)
    // Asked again at the next start.
    if (!body.success) continue
    saveLeftBehind(getLeftBehind().filter((other) => other !== entry))
    // What was fetched for the account in the meantime is asked for again.
    await handleViewerChange()
  }
}

/** Until the service has answered or the viewer is another one. */
export async function fetchBelongings() {
  const viewerId = signIn.currentUser()?.uid
  await retryWhileUnreachable(
    () =>
      ask().then(
        () => 'fetched',
        () => 'unreachable',
      ),
    () => signIn.currentUser()?.uid !== viewerId,
  )
}

/**
 * Brings what an anonymous viewer had to the account that they have just signed in to. Rejects when the service can't
 * be asked now: then it is asked when the line returns, and again at each start.
 */
export async function takeBelongingsAlong({ from, to }: { from: string; to: string }) {
  saveLeftBehind([...getLeftBehind(), `${from} ${to}`])
  try {
    await ask()
  } catch (error) {
    void fetchBelongings()
    throw error
  }
}
