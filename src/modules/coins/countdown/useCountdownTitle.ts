import type { PayloadOf } from '@/contract/flagDefinitions'
import { useSafeABTest } from '@/flags/useSafeABTest'
import type { TextKey } from '@/texts/keys'
import { useTranslation } from '@/texts/useTranslation'

/**
 * A countdown until 7 o'clock can end a few minutes earlier or later. So the title says "7 am" or "7 pm" if the
 * countdown ends in one of these hours.
 */
const hoursAround7am = [6, 7]
const hoursAround7pm = [18, 19]

type UnlockingType = PayloadOf<'testWaitTimerMetadata'>['type']

/**
 * Returns the key of the countdown's title. Returns undefined if the title depends on the end time, but the end time
 * isn't known yet.
 */
export function findCountdownTitleKey(
  type: UnlockingType,
  endTime: Date | null | undefined,
  defaultTitleKey: TextKey,
): TextKey | undefined {
  if (!type) return defaultTitleKey
  if (!endTime) return undefined
  const hour = endTime.getHours()
  if (hoursAround7am.includes(hour)) return 'playlist:unlocking_at_7am_interval'
  const hasEvening = type === 'unlocking_at_7am_and_7pm'
  return hasEvening && hoursAround7pm.includes(hour) ? 'playlist:unlocking_at_7pm_interval' : defaultTitleKey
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
