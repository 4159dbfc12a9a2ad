import { useFocusEffect } from 'expo-router'
import { useCallback, useEffect, useRef } from 'react'
import { Dimensions } from 'react-native'
import { useValueAsRef } from '@/components/useValueAsRef'
import { getOrientation } from '@/components/window'
import { forgetPlayerMode } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'
import type { ScreenRotationProps } from './useScreenRotation'

/** A web page can't rotate the device. Instead, the player's mode follows the orientation of the window. */
export function useScreenRotation({
  series: { seriesId },
  isMovieMode,
  isMovieModeAvailable,
  togglePlayerMode,
}: ScreenRotationProps) {
  const lastOrientation = useRef(getOrientation())
  const follow = useValueAsRef(() => {
    const orientation = getOrientation()
    if (orientation === lastOrientation.current) return
    lastOrientation.current = orientation
    if (isMovieModeAvailable && (orientation === 'horizontal') !== isMovieMode) togglePlayerMode()
  })

  // Clear the mode on unmount, because the window may have another orientation when the series is opened again.
  useEffect(() => () => void store.dispatch(forgetPlayerMode(seriesId)), [seriesId])

  useFocusEffect(
    useCallback(() => {
      // The orientation may have changed while another screen was on top.
      follow.current()
      const listener = Dimensions.addEventListener('change', () => follow.current())
      return () => listener.remove()
    }, [follow]),
  )
  return false
}
