import { useEffect, useState } from 'react'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useAppSelector } from '@/state/hooks'

/** The state of the auto-unlock checkbox. Each unlock stores it for the series. */
export function useAutoUnlockChoice(seriesId: number) {
  const storedChoice = useAppSelector((state) => state.seriesProgress[seriesId]?.isAutoUnlock ?? null)
  const { payload: uncheckedTest } = useSafeABTest('testAutoUnlockUnchecked')
  const [choice, setChoice] = useState<boolean>()
  // If the viewer turns auto-unlock off on another device, the next press must not turn it on again.
  useEffect(() => {
    if (storedChoice === false) setChoice(false)
  }, [storedChoice])
  const isChecked = choice ?? storedChoice ?? !uncheckedTest?.autoUnlockUnchecked
  return { storedChoice, isChecked, setChoice }
}
