import { isTemporaryFailure, retryWhileUnreachable } from '@/client/retry'
import { api } from '@/client/serviceClient'
import { chooseAutoUnlock, updateAutoUnlock } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'

/** Stores in the service that auto-unlock is off. Repeats failed requests, also after the player has been closed. */
export async function saveAutoUnlockOff(userId: string, seriesId: number) {
  const request = { viewerId: userId, body: { userId, seriesId, autoUnlock: false } }
  /** Undefined if an unlock has stored another choice, or another viewer has signed in. */
  function getChoice() {
    const { user, seriesProgress } = store.getState()
    return user.userId === userId ? seriesProgress[seriesId]?.autoUnlockChoice : undefined
  }
  async function trySave() {
    const response = await api.v1.series.updateAutoUnlock.mutate(request).catch(() => undefined)
    if (!response || isTemporaryFailure(response)) return 'unreachable'
    // The viewer hasn't started the series yet, so the next unlock has to save the choice.
    if (response.status === 404) return 'not saved'
    const choice = getChoice()
    if (choice !== undefined) store.dispatch(updateAutoUnlock({ seriesId, isAutoUnlock: false }))
    // The viewer has turned it on again during the request, which the next unlock saves.
    if (choice) store.dispatch(chooseAutoUnlock({ seriesId, isOn: true }))
    return 'saved'
  }
  await retryWhileUnreachable(trySave, () => getChoice() !== false)
}
