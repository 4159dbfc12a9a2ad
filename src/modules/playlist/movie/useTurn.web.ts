import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect, useRef } from 'react'
import { Dimensions } from 'react-native'
import { useValueAsRef } from '@/components/useValueAsRef'
import { getOrientation } from '@/components/window'
import { forgetPlayerMode } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'
import type { TurnProps } from './useTurn'

/** A page can't turn its window, but the viewer can; then the mode follows. */
export function useTurn({
  facts: { seriesId },
  isMovieMode,
  isMovieModeAvailable,
  togglePlayerMode,
}: TurnProps) {
  const lastOrientation = useRef(getOrientation())
  const follow = useValueAsRef(() => {
    const orientation = getOrientation()
    if (orientation === lastOrientation.current) return
    lastOrientation.current = orientation
    if (isMovieModeAvailable && (orientation === 'horizontal') !== isMovieMode) togglePlayerMode()
  })

  // The window may stand otherwise when the series is opened again.
  useEffect(() => () => void store.dispatch(forgetPlayerMode(seriesId)), [seriesId])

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
