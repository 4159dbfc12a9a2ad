import { Image, type ImageProps } from 'expo-image'
import { useEffect, useState } from 'react'
import { getRetryDelayMs } from '@/platform/network/retryDelay'
import { waitOrReconnect } from '@/platform/network/wait'

/** After so many it isn't the line: there is no such picture. */
const LIKELY_FAILURES = 6
const HOUR = 3_600_000

/** Decoration, unless it has a label. One that doesn't come is asked for again. */
export function Picture(props: ImageProps) {
  const { source } = props
  const [failure, setFailure] = useState({ source, count: 0 })
  /** By itself a view never asks twice for the same address, so each attempt has a view of its own. */
  const [attempt, setAttempt] = useState(0)

  useEffect(() => {
    if (failure.count === 0 || failure.source !== source) return
    let isNeeded = true
    const pause = failure.count > LIKELY_FAILURES ? HOUR : getRetryDelayMs(failure.count)
    void waitOrReconnect(pause).then(() => isNeeded && setAttempt((last) => last + 1))
    return () => {
      isNeeded = false
    }
  }, [failure, source])

  return (
    <Image
      key={attempt}
      accessibilityLabel=""
      {...props}
      // Android also reports that there is no address.
      onError={() =>
        source && setFailure((last) => ({ source, count: last.source === source ? last.count + 1 : 1 }))
      }
    />
  )
}
