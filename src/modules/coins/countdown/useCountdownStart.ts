import { useEffect, useEffectEvent, useState } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import { retryWhileUnreachable } from '@/client/retry'
import { useSafeABTest } from '@/flags/useSafeABTest'
import { useAppSelector } from '@/state/hooks'
import { type CountdownContainerInfo, startCountdownTimer } from './startCountdownTimer'

const MINUTE_MS = 60_000

/** Starts a countdown while `isNeeded` is true, and repeats this until the service responds. */
export function useCountdownStart(isNeeded: boolean, countdownContainerProps: CountdownContainerInfo) {
  const isValidDeviceTime = useAppSelector((state) => state.session.isValidDeviceTime)
  const hasSeries = countdownContainerProps.seriesId > 0
  const { payload } = useSafeABTest('testWaitTimerMetadata')
  const [hasFailed, setHasFailed] = useState(false)

  async function start(waitInMs: number, isDevOverride: boolean) {
    const clientExpectedEndTime = new Date(Date.now() + waitInMs)
    const start = { countdownContainerProps, clientExpectedEndTime, isDevOverride }
    const hasStarted = await startCountdownTimer(start).catch(() => false)
    setHasFailed(!hasStarted)
    return hasStarted ? 'started' : 'unreachable'
  }

  const startNormally = useEffectEvent(() => start((payload?.waitTimeInMinutes ?? 0) * MINUTE_MS, false))
  const isDue = isNeeded && isValidDeviceTime && hasSeries
  useEffect(() => {
    if (!isDue) return
    const attempts = new AbortController()
    void retryWhileUnreachable(
      () => startNormally(),
      () => attempts.signal.aborted,
    )
    return () => attempts.abort()
  }, [isDue])

  const trackObstacle = useEffectEvent(() => {
    if (!isValidDeviceTime) trackInfo('countdown-timer-invalid_device_time', countdownContainerProps)
    else if (!hasSeries) trackInfo('countdown-timer-rendered-with-invalid-series-id', countdownContainerProps)
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: tracked each time one of them changes
  useEffect(() => trackObstacle(), [isValidDeviceTime, hasSeries])

  return { hasFailed, startByDeveloper: (seconds: number) => start(seconds * 1000, true) }
}
