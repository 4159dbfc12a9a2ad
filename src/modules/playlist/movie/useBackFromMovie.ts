import { useEffect, useRef } from 'react'
import { Dimensions } from 'react-native'
import { trackInfo } from '@/analytics/trackInfo'
import { getOrientation } from '@/components/window'
import { setSignalToPauseVideo } from '@/state/slices/playlistSlice'
import { store } from '@/state/store'

const PAUSE_BEFORE_ROTATION_MS = 80

interface BackFromMovieProps {
  seriesId: number
  isMovieMode: boolean
  isOnboardingFlow: boolean
  onBack: () => void
}

/** Returns a function that leaves the player. It pauses a movie before the screen rotates back to portrait. */
export function useBackFromMovie({ seriesId, isMovieMode, isOnboardingFlow, onBack }: BackFromMovieProps) {
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  return () => {
    if (!isMovieMode || isOnboardingFlow) return onBack()
    const { width: windowWidth, height: windowHeight } = Dimensions.get('window')
    trackInfo('playlist-back-from-movie-mode-serialized', {
      seriesId,
      pathname: store.getState().session.currentScreen,
      windowWidth,
      windowHeight,
      windowIsLandscape: getOrientation() === 'horizontal',
    })
    store.dispatch(setSignalToPauseVideo(true))
    clearTimeout(timer.current)
    timer.current = setTimeout(onBack, PAUSE_BEFORE_ROTATION_MS)
  }
}
