import type { Clip } from '@/modules/reel'

/** When the system pauses a clip, for example for a phone call, the player reports it half a second later. */
const SYSTEM_PAUSE_TIMEOUT_MS = 600

/**
 * Tells `callback` whether the clip is paused. If the clip has stopped on its own, first waits for a moment: it may
 * resume, or the player may report that the system has paused it, for example because of a phone call.
 */
export function afterSystemPause(clip: Clip, callback: (isPaused: boolean) => void) {
  const hasStopped = () => {
    const { status, isPaused, isPlaying, isUnderModal } = clip.get()
    return status === 'ready' && !isPaused && !isPlaying && !isUnderModal
  }
  if (!hasStopped()) return callback(clip.get().isPaused)

  function finish() {
    clearTimeout(timer)
    stopListening()
    callback(clip.get().isPaused)
  }
  const timer = setTimeout(finish, SYSTEM_PAUSE_TIMEOUT_MS)
  const stopListening = clip.subscribe(() => {
    if (!hasStopped()) finish()
  })
}
