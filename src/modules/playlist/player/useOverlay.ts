import { useCallback, useEffect, useMemo, useRef, useState } from 'react'
import { OVERLAY_AUTO_HIDE_TIMEOUT } from './constants'

export function useOverlay(isVisibleAtFirst: boolean) {
  const [isVisible, setIsVisible] = useState(isVisibleAtFirst)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)

  const set = useCallback((visible: boolean) => {
    clearTimeout(timer.current)
    setIsVisible(visible)
  }, [])
  useEffect(() => () => clearTimeout(timer.current), [])

  return useMemo(
    () => ({
      isVisible,
      show: () => set(true),
      hide: () => set(false),
      hideSoon() {
        clearTimeout(timer.current)
        timer.current = setTimeout(() => setIsVisible(false), OVERLAY_AUTO_HIDE_TIMEOUT)
      },
    }),
    [isVisible, set],
  )
}
