import { useEffect, useEffectEvent, useState } from 'react'
import type { InitialProgress } from './startingPoint'

interface Opening {
  /** Undefined while the player has to wait. */
  start?: InitialProgress
  isPaused: boolean
  /** Changes when the player opens again. Use it as the player's `key`. */
  count: number
}

/**
 * Keeps the first start that `choose` returns, because progress that is stored during playback must not move the player.
 * Chooses again after `reopen`.
 */
export function useStart(choose: () => InitialProgress | undefined, onStart: () => void) {
  const [opening, setOpening] = useState<Opening>({ isPaused: false, count: 1 })
  const start = opening.start ?? choose()
  if (start !== opening.start) setOpening({ ...opening, start })

  const handleStart = useEffectEvent(onStart)
  const isStarted = start !== undefined
  useEffect(() => {
    if (isStarted) handleStart()
  }, [isStarted])

  return {
    ...opening,
    reopen: (isPaused: boolean) => setOpening({ isPaused, count: opening.count + 1 }),
  }
}
