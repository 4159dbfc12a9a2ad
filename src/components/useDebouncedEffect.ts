import { useEffect, useEffectEvent } from 'react'

/**
 * Runs the effect when the dependencies haven't changed for `delayMs`. The effect's cleanup runs at the next change.
 */
export function useDebouncedEffect(
  effect: () => (() => void) | undefined,
  dependencies: readonly unknown[],
  delayMs: number,
) {
  const run = useEffectEvent(effect)
  useEffect(() => {
    let stop: (() => void) | undefined
    const timer = setTimeout(() => {
      stop = run()
    }, delayMs)
    return () => {
      clearTimeout(timer)
      stop?.()
    }
  }, [...dependencies, delayMs])
}
