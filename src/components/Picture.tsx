import { Image, type ImageProps } from 'expo-image'
import { useEffect, useState } from 'react'
import { getRetryDelayMs } from '@/platform/network/retryDelay'
import { waitOrReconnect } from '@/platform/network/wait'

/** Long, because an image that keeps failing most likely doesn't exist. */
const MAX_RETRY_DELAY_MS = 3_600_000

/** An image that is loaded again after a failure. Screen readers skip it unless it has a label. */
export function Picture(props: ImageProps) {
  const { source } = props
  const [failure, setFailure] = useState({ source, count: 0 })
  /** The React key of the `Image`. `Image` doesn't retry a failed source, so each attempt needs a new `Image`. */
  const [attempt, setAttempt] = useState(0)

  useEffect(() => {
    if (failure.count === 0 || failure.source !== source) return
    let isNeeded = true
    void waitOrReconnect(getRetryDelayMs(failure.count, MAX_RETRY_DELAY_MS)).then(
      () => isNeeded && setAttempt((last) => last + 1),
    )
    return () => {
      isNeeded = false
    }
  }, [failure, source])

  return (
    <Image
      key={attempt}
      accessibilityLabel=""
      {...props}
      // Android also reports an error if there is no source.
      onError={() =>
        source && setFailure((last) => ({ source, count: last.source === source ? last.count + 1 : 1 }))
      }
    />
  )
}
