import { useEffect, useState } from 'react'
import { Text } from '@/components/Text'
import { formatMillisecondsToTimeString } from '@/texts/formatMillisecondsToTimeString'

export function CountdownTimer({ endTime }: { endTime: Date }) {
  const [now, setNow] = useState(Date.now)
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), 1000)
    return () => clearInterval(timer)
  }, [])

  return (
    <Text
      role="timer"
      weight="semibold"
      fontSize={48}
      lineHeight={60}
      textAlign="center"
      fontVariant={['tabular-nums']}
    >
      {formatMillisecondsToTimeString({ ms: endTime.getTime() - now, includeHour: true })}
    </Text>
  )
}
