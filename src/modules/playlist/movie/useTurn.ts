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

/** In ms, after the system has agreed. */
const TURN_TIME = 300

export interface TurnProps {
  facts: PlayerSeries
  isMovieMode: boolean
  /** Of this series. */
  isMovieModeAvailable: boolean
  /** Of any series: one that comes next may have to turn the picture back. */
  isMovieModeSupported: boolean
  togglePlayerMode: () => void
}

/** Turns the picture to the player's mode, however the phone is held. True while it turns. */
export function useTurn({ facts, isMovieMode, isMovieModeSupported }: TurnProps) {
  const [isTurning, setIsTurning] = useState(false)

  const navigation = useNavigation()
  useEffect(() => {
    // Sideways it would start where the slider does.
    if (isMovieModeSupported) navigation.setOptions({ gestureEnabled: !isMovieMode })
  }, [navigation, isMovieModeSupported, isMovieMode])

  const trackRefusal = useValueAsRef((newOrientation: string, error: unknown) => {
    trackInfo('playlist-orientation-lock-failed', { newOrientation, ...describeMovie(facts), error })
  })

  useFocusEffect(
    useCallback(() => {
      if (!isMovieModeSupported) return
      let timer: ReturnType<typeof setTimeout> | undefined
      let isInFront = true
      let wasAway = false

      const isTurned = () => (getOrientation() === 'horizontal') === isMovieMode

      async function turn() {
        setIsTurning(!isTurned())
        const [lock, name] = isMovieMode
          ? ([lockLandscape, 'landscapeRight'] as const)
          : ([lockPortrait, 'portrait'] as const)
        await lock().catch((error: unknown) => trackRefusal.current(name, error))
        clearTimeout(timer)
        if (isInFront) timer = setTimeout(() => setIsTurning(false), TURN_TIME)
      }

      if (!isTurned()) void turn()
      // The system may have turned it back meanwhile.
      const listener = AppState.addEventListener('change', (appState) => {
        const isBack = wasAway
        wasAway = appState === 'background'
        if (!isBack) return
        if (store.getState().session.didOpenAppFromDeeplinkInSession) {
          store.dispatch(clearDidOpenAppFromDeeplinkInSession())
        } else void turn()
      })
      return () => {
        isInFront = false
        clearTimeout(timer)
        listener.remove()
        setIsTurning(false)
      }
    }, [isMovieMode, isMovieModeSupported, trackRefusal]),
  )
  return isTurning
}
