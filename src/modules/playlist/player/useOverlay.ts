import { useCallback, useEffect, useMemo, useRef, useState } from 'react'
import type { Playback, PlaybackInfo } from '@/modules/reel'
import { useIsScreenReaderActive } from '@/platform/device/screenReader'
import { OVERLAY_AUTO_HIDE_TIMEOUT } from './constants'

/** Returns the part of the clip's state that decides whether the controls are visible. */
function summarize({ visibility, status, isPaused, isPlaying }: PlaybackInfo) {
  if (visibility === 'hidden' || visibility === 'arriving') return 'hidden'
  // Keep the controls visible while nothing plays, because the back button is one of them.
  if (isPaused || status === 'none' || status === 'failing' || status === 'ended') return 'stopped'
  return isPlaying ? 'playing' : 'starting'
}

/** Shows the controls while the clip is paused, and hides them a few seconds after it starts playing. */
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
      const now = summarize(get())
      if (now === last) return
      last = now
      if (now === 'stopped') set(true)
      else if (now === 'playing') hideSoon()
      else if (now === 'hidden') set(isVisibleAtFirst)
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
