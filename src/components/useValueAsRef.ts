import { useRef } from 'react'

/** A stable reference through which callbacks that run later read the latest value. */
export function useValueAsRef<T>(value: T) {
  const ref = useRef(value)
  ref.current = value
  return ref
}
