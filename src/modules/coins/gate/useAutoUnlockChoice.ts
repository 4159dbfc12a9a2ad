import { useEffect, useState } from 'react'
import { isTemporaryFailure, retryWhileUnreachable } from '@/client/retry'
import { api } from '@/client/serviceClient'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useAppSelector, useUser } from '@/state/hooks'
import { turnAutoUnlockOff, updateAutoUnlock } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'

/** Resolves to "unreachable" if the request has to be repeated. */
async function saveOff(userId: string, seriesId: number) {
  const request = { viewerId: userId, body: { userId, seriesId, autoUnlock: false } }
  const response = await api.v1.series.updateAutoUnlock.mutate(request).catch(() => undefined)
  if (!response || isTemporaryFailure(response)) return 'unreachable'
  // An unlock may have stored another choice during the request.
  if (store.getState().seriesProgress[seriesId]?.isTurningAutoUnlockOff) {
    store.dispatch(updateAutoUnlock({ seriesId, isAutoUnlock: false }))
  }
  return 'saved'
}

/** The auto-unlock checkbox. Turning it off is stored immediately, turning it on with the next unlock. */
export function useAutoUnlockChoice(seriesId: number) {
  const { userId } = useUser()
  const { isAutoUnlock = null, isTurningAutoUnlockOff = false } =
    useAppSelector((state) => state.seriesProgress[seriesId]) ?? {}
  const storedChoice = isTurningAutoUnlockOff ? false : isAutoUnlock
  const { payload: uncheckedTest } = useSafeABTest('testAutoUnlockUnchecked')
  const [isTurnedOn, setIsTurnedOn] = useState(false)

  // biome-ignore lint/correctness/useExhaustiveDependencies: an unlock or another device has stored a newer choice
  useEffect(() => setIsTurnedOn(false), [storedChoice])

  useEffect(() => {
    if (!isTurningAutoUnlockOff) return
    let isCancelled = false
    void retryWhileUnreachable(
      () => saveOff(userId, seriesId),
      () => isCancelled,
    )
    return () => {
      isCancelled = true
    }
  }, [isTurningAutoUnlockOff, userId, seriesId])

  return {
    storedChoice,
    isChecked: isTurnedOn || (storedChoice ?? !uncheckedTest?.autoUnlockUnchecked),
    setChoice(isOn: boolean) {
      setIsTurnedOn(isOn)
      if (!isOn) store.dispatch(turnAutoUnlockOff(seriesId))
    },
  }
}
