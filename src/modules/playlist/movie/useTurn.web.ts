import { useFocusEffect } from 'expo-router'
import { useCallback, useRef } from 'react'
import { Dimensions } from 'react-native'
import { useValueAsRef } from '@/components/useValueAsRef'
import { getOrientation } from '@/components/window'
import type { TurnProps } from './useTurn'

/** A page can't turn its window, but the viewer can; then the mode follows. */
export function useTurn({ isMovieMode, isMovieModeAvailable, togglePlayerMode }: TurnProps) {
  const lastOrientation = useRef(getOrientation())
  const follow = useValueAsRef(() => {
    const orientation = getOrientation()
    if (orientation === lastOrientation.current) return
    lastOrientation.current = orientation
    if (isMovieModeAvailable && (orientation === 'horizontal') !== isMovieMode) togglePlayerMode()
  })

  useFocusEffect(
    useCallback(() => {
      // It may have been turned under another screen.
      follow.current()
      const listener = Dimensions.addEventListener('change', () => follow.current())
      return () => listener.remove()
    }, [follow]),
  )
  return false
}
