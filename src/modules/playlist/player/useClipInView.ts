import { useEffect, useEffectEvent } from 'react'
import type { VideoPlayer } from '@/platform/video.types'

interface ClipInView {
  player: VideoPlayer
  isCurrent: boolean
  onArrive: () => void
  onPlaying: (isPlaying: boolean) => void
  onTime: (positionMillis: number) => void
  onEnd: () => void
  onLeave: () => void
}

/** Only the episode in view hears of its clip: no other one plays, reports or moves anything. */
export function useClipInView({ player, isCurrent, ...handlers }: ClipInView) {
  const onArrive = useEffectEvent(handlers.onArrive)
  const onPlaying = useEffectEvent(handlers.onPlaying)
  const onTime = useEffectEvent(handlers.onTime)
  const onEnd = useEffectEvent(handlers.onEnd)
  const onLeave = useEffectEvent(handlers.onLeave)

  useEffect(() => {
    if (!isCurrent) return
    let isInSmallWindow = false
    let hasEndedThere = false
    onArrive()
    player.setInView(true)
    const stopListening = player.listen({
      playing: onPlaying,
      time: onTime,
      end() {
        if (isInSmallWindow) hasEndedThere = true
        else onEnd()
      },
      pictureInPicture(isActive) {
        isInSmallWindow = isActive
        if (!isActive && hasEndedThere) onEnd()
        hasEndedThere = false
      },
    })
    // It may have been started ahead.
    if (player.isPlaying) onPlaying(true)
    return () => {
      stopListening()
      player.setInView(false)
      onLeave()
    }
  }, [player, isCurrent])
}
