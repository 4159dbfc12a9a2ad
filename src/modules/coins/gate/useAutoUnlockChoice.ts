import { useEffect, useState } from 'react'
import { isTemporaryFailure, retryWhileUnreachable } from '@/client/retry'
import { api } from '@/client/serviceClient'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useAppSelector, useUser } from '@/state/hooks'
import {
  chooseAutoUnlock,
  selectAutoUnlockChoice,
  updateAutoUnlock,
} from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'

/** Stores in the service that auto-unlock is off. Repeats failed requests, also after the player has been closed. */
async function saveOff(userId: string, seriesId: number) {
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

/** The auto-unlock checkbox. Turning it off is saved immediately, turning it on with the next unlock. */
export function useAutoUnlockChoice(seriesId: number, isVisible: boolean) {
  const { userId } = useUser()
  const { isAutoUnlock = null, autoUnlockChoice } =
    useAppSelector((state) => state.seriesProgress[seriesId]) ?? {}
  const choice = useAppSelector((state) => selectAutoUnlockChoice(state, seriesId))
  const { payload: uncheckedTest } = useSafeABTest('testAutoUnlockUnchecked')
  const isCheckedByTest = !uncheckedTest?.autoUnlockUnchecked
  const [isCheckedAtFirst, setIsCheckedAtFirst] = useState(isCheckedByTest)
  // The test may load while the viewer sees the checkbox, which then must not change.
  if (!isVisible && isCheckedAtFirst !== isCheckedByTest) setIsCheckedAtFirst(isCheckedByTest)

  useEffect(() => {
    if (autoUnlockChoice === false) void saveOff(userId, seriesId)
  }, [autoUnlockChoice, userId, seriesId])

  return {
    /** Once the viewer has changed the checkbox, nothing is paid automatically until the next unlock. */
    storedChoice: isAutoUnlock && autoUnlockChoice !== undefined ? false : isAutoUnlock,
    isChecked: choice ?? isCheckedAtFirst,
    setChoice: (isOn: boolean) => void store.dispatch(chooseAutoUnlock({ seriesId, isOn })),
  }
}
