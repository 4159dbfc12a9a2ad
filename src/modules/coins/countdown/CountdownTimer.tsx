import { useEffect, useEffectEvent, useState } from 'react'
import { Text } from '@/components/Text'
import { formatMillisecondsToTimeString } from '@/texts/formatMillisecondsToTimeString'

interface CountdownTimerProps {
  intervalMs: number
  timerEndTime: Date
  onTimerDone: () => void
}

export function CountdownTimer({ intervalMs, timerEndTime, onTimerDone }: CountdownTimerProps) {
  const endTime = timerEndTime.getTime()
  const [remaining, setRemaining] = useState(() => endTime - Date.now())
  const finish = useEffectEvent(onTimerDone)

  useEffect(() => {
    const start = Date.now()
    let timer = setTimeout(tick)
    function tick() {
      const now = Date.now()
      setRemaining(endTime - now)
      if (endTime < now) finish()
      // Schedule each tick relative to the start, so that small delays don't add up. Ticks that were missed while the
      // phone slept are skipped.
      else timer = setTimeout(tick, intervalMs - ((now - start) % intervalMs))
    }
    return () => clearTimeout(timer)
  }, [endTime, intervalMs])

  return (
    <Text
      role="timer"
      weight="semibold"
      fontSize={48}
      lineHeight={60}
      textAlign="center"
      fontVariant={['tabular-nums']}
    >
      {formatMillisecondsToTimeString({ ms: remaining, includeHour: true })}
    </Text>
  )
}
