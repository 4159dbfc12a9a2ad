import { useRef } from 'react'

/** Returns a ref that always contains the latest value, for callbacks that run after later renders. */
export function useValueAsRef<T>(value: T) {
  const ref = useRef(value)
  ref.current = value
  return ref
}
