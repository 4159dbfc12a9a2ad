import { useEffect, useState } from 'react'
import { isTemporaryFailure, retryWhileUnreachable } from '@/client/retry'
import { api } from '@/client/serviceClient'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useAppSelector, useUser } from '@/state/hooks'
import { turnAutoUnlockOff, updateAutoUnlock } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'

/** Stores in the service that auto-unlock is off. Repeats failed requests, also after the player has been closed. */
async function saveOff(userId: string, seriesId: number) {
  const request = { viewerId: userId, body: { userId, seriesId, autoUnlock: false } }
  async function trySave() {
    const response = await api.v1.series.updateAutoUnlock.mutate(request).catch(() => undefined)
    return !response || isTemporaryFailure(response) ? 'unreachable' : 'saved'
  }
  /** An unlock may have stored another choice, or another viewer may have signed in. */
  function isOutdated() {
    const { user, seriesProgress } = store.getState()
    return user.userId !== userId || !seriesProgress[seriesId]?.isTurningAutoUnlockOff
  }
  const outcome = await retryWhileUnreachable(trySave, isOutdated)
  if (outcome === 'saved') store.dispatch(updateAutoUnlock({ seriesId, isAutoUnlock: false }))
}

/** The auto-unlock checkbox. Turning it off is stored immediately, turning it on with the next unlock. */
export function useAutoUnlockChoice(seriesId: number) {
  const { userId } = useUser()
  const { isAutoUnlock = null, isTurningAutoUnlockOff = false } =
    useAppSelector((state) => state.seriesProgress[seriesId]) ?? {}
  const storedChoice = isTurningAutoUnlockOff ? false : isAutoUnlock
  const { payload: uncheckedTest } = useSafeABTest('testAutoUnlockUnchecked')
  // The test may load while the viewer sees the checkbox, which then must not change.
  const [isCheckedAtFirst] = useState(!uncheckedTest?.autoUnlockUnchecked)
  const [isTurnedOn, setIsTurnedOn] = useState(false)

  // biome-ignore lint/correctness/useExhaustiveDependencies: an unlock or another device has stored a newer choice
  useEffect(() => setIsTurnedOn(false), [storedChoice])

  useEffect(() => {
    if (isTurningAutoUnlockOff) void saveOff(userId, seriesId)
  }, [isTurningAutoUnlockOff, userId, seriesId])

  return {
    storedChoice,
    isChecked: isTurnedOn || (storedChoice ?? isCheckedAtFirst),
    setChoice(isOn: boolean) {
      setIsTurnedOn(isOn)
      if (!isOn) store.dispatch(turnAutoUnlockOff(seriesId))
    },
  }
}
