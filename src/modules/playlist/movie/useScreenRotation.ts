import { useFocusEffect, useNavigation } from 'expo-router'
import { useCallback, useEffect, useState } from 'react'
import { AppState } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { useValueAsRef } from '@/components/useValueAsRef'
import { getOrientation } from '@/components/window'
import type { PlayerSeries } from '@/contract/records/playlist'
import { lockLandscape, lockPortrait } from '@/platform/device/orientation'
import { clearDidOpenAppFromDeeplinkInSession } from '@/state/slices/sessionSlice'
import { store } from '@/state/store'
import { describeMovie } from './describeMovie'

/** Duration of the system's rotation animation. The orientation lock's promise resolves before the animation ends. */
const ROTATION_MS = 300

export interface ScreenRotationProps {
  series: PlayerSeries
  isMovieMode: boolean
  /** This series can be watched in landscape. */
  isMovieModeAvailable: boolean
  /** Whether the app supports movie mode at all. If not, this hook does nothing. */
  isMovieModeSupported: boolean
  togglePlayerMode: () => void
}

/** Rotates the screen to match the player's mode, however the phone is held. Returns true during the rotation. */
export function useScreenRotation({ series, isMovieMode, isMovieModeSupported }: ScreenRotationProps) {
  const [isRotating, setIsRotating] = useState(false)

  const navigation = useNavigation()
  useEffect(() => {
    // In landscape, a drag of the seek slider could also trigger the back gesture.
    if (isMovieModeSupported) navigation.setOptions({ gestureEnabled: !isMovieMode })
  }, [navigation, isMovieModeSupported, isMovieMode])

  const trackLockError = useValueAsRef((newOrientation: string, error: unknown) => {
    trackInfo('playlist-orientation-lock-failed', { newOrientation, ...describeMovie(series), error })
  })

  useFocusEffect(
    useCallback(() => {
      if (!isMovieModeSupported) return
      let timer: ReturnType<typeof setTimeout> | undefined
      let isFocused = true
      let wasInBackground = false

      const isRotated = () => (getOrientation() === 'horizontal') === isMovieMode

      async function rotate() {
        setIsRotating(!isRotated())
        const [lock, name] = isMovieMode
          ? ([lockLandscape, 'landscapeRight'] as const)
          : ([lockPortrait, 'portrait'] as const)
        await lock().catch((error: unknown) => trackLockError.current(name, error))
        clearTimeout(timer)
        if (isFocused) timer = setTimeout(() => setIsRotating(false), ROTATION_MS)
      }

      if (!isRotated()) void rotate()
      // Rotate again when the app returns, because the system may have rotated the screen in the meantime.
      const listener = AppState.addEventListener('change', (appState) => {
        const isReturn = wasInBackground
        wasInBackground = appState === 'background'
        if (!isReturn) return
        if (store.getState().session.didOpenAppFromDeeplinkInSession) {
          store.dispatch(clearDidOpenAppFromDeeplinkInSession())
        } else void rotate()
      })
      return () => {
        isFocused = false
        clearTimeout(timer)
        listener.remove()
        setIsRotating(false)
      }
    }, [isMovieMode, isMovieModeSupported, trackLockError]),
  )
  return isRotating
}
