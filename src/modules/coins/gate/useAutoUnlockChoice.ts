import { useEffect, useState } from 'react'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { saveAutoUnlockOff } from '@/modules/series'
import { useAppSelector, useUser } from '@/state/hooks'
import { chooseAutoUnlock, selectAutoUnlockChoice } from '@/state/slices/seriesProgressSlice'
import { store } from '@/state/store'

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
    if (autoUnlockChoice === false) void saveAutoUnlockOff(userId, seriesId)
  }, [autoUnlockChoice, userId, seriesId])

  return {
    /** Once the viewer has changed the checkbox, nothing is paid automatically until the next unlock. */
    storedChoice: isAutoUnlock && autoUnlockChoice !== undefined ? false : isAutoUnlock,
    isChecked: choice ?? isCheckedAtFirst,
    setChoice: (isOn: boolean) => void store.dispatch(chooseAutoUnlock({ seriesId, isOn })),
  }
}
