import type { PayloadOf } from '@/contract/flagDefinitions'
import { useSafeABTest } from '@/flags/useSafeABTest'
import type { TextKey } from '@/texts/keys'
import { useTranslation } from '@/texts/useTranslation'

/** A countdown that ends somewhat late is still one until seven o'clock. */
const sevenInTheMorning = [6, 7]
const sevenInTheEvening = [18, 19]

type UnlockingType = PayloadOf<'testWaitTimerMetadata'>['type']

/** Undefined while a title that names the hour can't tell it. */
export function findCountdownTitleKey(
  type: UnlockingType,
  endTime: Date | null | undefined,
  defaultTitleKey: TextKey,
): TextKey | undefined {
  if (!type) return defaultTitleKey
  if (!endTime) return undefined
  const hour = endTime.getHours()
  if (sevenInTheMorning.includes(hour)) return 'playlist:unlocking_at_7am_interval'
  const hasEvening = type === 'unlocking_at_7am_and_7pm'
  return hasEvening && sevenInTheEvening.includes(hour)
    ? 'playlist:unlocking_at_7pm_interval'
    : defaultTitleKey
}

interface CountdownTitleProps {
  endTime: Date | null | undefined
  defaultTitleKey: TextKey
}

export function useCountdownTitle({ endTime, defaultTitleKey }: CountdownTitleProps) {
  const { t } = useTranslation()
  const { payload } = useSafeABTest('testWaitTimerMetadata')
  const count = payload?.numberOfEpisodesToUnlockAfterWaitTime ?? 5
  const key = findCountdownTitleKey(payload?.type, endTime, defaultTitleKey)
  return key && `${t(key, { count })}:`
}
