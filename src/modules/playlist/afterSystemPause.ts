import type { Clip } from '@/modules/reel'

/** Players report a pause by the system after half a second. */
const SYSTEM_PAUSE_TIMEOUT_MS = 600

/**
 * Tells whether the clip is paused. Waits if it has stopped without a request: it may be about to resume, or a phone call
 * or unplugged headphones have paused it.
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
