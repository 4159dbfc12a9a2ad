import { useCallback, useEffect, useMemo, useRef, useState } from 'react'
import type { Playback, PlaybackInfo } from '@/modules/reel'
import { useIsScreenReaderActive } from '@/platform/device/screenReader'
import { OVERLAY_AUTO_HIDE_TIMEOUT } from './constants'

/** What the controls go by. */
function describe({ visibility, status, isPaused, isPlaying }: PlaybackInfo) {
  if (visibility === 'hidden' || visibility === 'arriving') return 'away'
  // Nothing plays here, so the way out stays in view.
  if (isPaused || status === 'none' || status === 'failing' || status === 'ended') return 'still'
  return isPlaying ? 'playing' : 'starting'
}

/** The controls come when the clip stands still, and go some seconds after it plays. */
export function useOverlay({ get, subscribe }: Playback, isVisibleAtFirst: boolean) {
  const isScreenReaderActive = useIsScreenReaderActive()
  const [isWanted, setIsWanted] = useState(isVisibleAtFirst)
  const isVisible = isWanted || isScreenReaderActive
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)

  const set = useCallback((visible: boolean) => {
    clearTimeout(timer.current)
    setIsWanted(visible)
  }, [])
  const hideSoon = useCallback(() => {
    clearTimeout(timer.current)
    timer.current = setTimeout(() => setIsWanted(false), OVERLAY_AUTO_HIDE_TIMEOUT)
  }, [])

  useEffect(() => {
    let last = ''
    function follow() {
      const now = describe(get())
      if (now === last) return
      last = now
      if (now === 'still') set(true)
      else if (now === 'playing') hideSoon()
      else if (now === 'away') set(isVisibleAtFirst)
    }
    follow()
    const stop = subscribe(follow)
    return () => {
      clearTimeout(timer.current)
      stop()
    }
  }, [get, subscribe, set, hideSoon, isVisibleAtFirst])

  return useMemo(() => ({ isVisible, show: () => set(true), hideSoon }), [isVisible, set, hideSoon])
}
