import { useEffect, useEffectEvent } from 'react'

/** Runs the effect once the dependencies have rested for so many ms. What it gives back stops it when they change. */
export function useDebouncedEffect(
  effect: () => (() => void) | undefined,
  dependencies: readonly unknown[],
  delay: number,
) {
  const run = useEffectEvent(effect)
  useEffect(() => {
    let stop: (() => void) | undefined
    const timer = setTimeout(() => {
      stop = run()
    }, delay)
    return () => {
      clearTimeout(timer)
      stop?.()
    }
  }, [...dependencies, delay])
}
