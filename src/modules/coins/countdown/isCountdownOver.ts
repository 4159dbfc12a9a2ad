import { useSyncExternalStore } from 'react'
import { store } from '@/state/store'

/**
 * True from the end of the series' countdown until the next unlock. That unlock is free, even if the viewer presses the
 * button or auto-unlock sends it.
 */
export function isCountdownOver(seriesId: number) {
  const { seriesProgress, session } = store.getState()
  const end = seriesProgress[seriesId]?.countdownExpiresAt
  return session.isValidDeviceTime && Boolean(end) && Date.parse(end ?? '') < Date.now()
}

function subscribe(check: () => void) {
  // A timer for the end itself would be late after the phone has slept.
  const timer = setInterval(check, 1000)
  const unsubscribe = store.subscribe(check)
  return () => {
    clearInterval(timer)
    unsubscribe()
  }
}

export const useIsCountdownOver = (seriesId: number) =>
  useSyncExternalStore(subscribe, () => isCountdownOver(seriesId))
