import { useEffect, useEffectEvent, useReducer, useState } from 'react'
import { trackInfo } from '@/analytics/trackInfo'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import type { VideoPlayer } from '@/platform/video.types'
import type { Playback } from '../playback'
import { getRetryWait } from './retryWait'

interface StreamProps {
  player: VideoPlayer
  playback: Playback
  episode: PlaylistEpisode
  mayLoad: boolean
  /** Asked after a failure: the clip goes on when it was playing. */
  isPlayWanted: () => boolean
}

/** Failures in a row after which the viewer is told. */
const TOLD_FAILURES = 3

/** Puts the episode's clip into the player, and again when that fails. */
export function useStream({ player, playback, episode, mayLoad, isPlayWanted }: StreamProps) {
  const hasStream = Boolean(episode.protectedStreamUrl)
  // A clip that has begun to load stays, whatever its page's place becomes.
  const [isWanted, setIsWanted] = useState(mayLoad)
  if (mayLoad && !isWanted) setIsWanted(true)

  const [isReady, setIsReady] = useState(false)
  const [hasFrame, setHasFrame] = useState(false)
  const [isFailing, setIsFailing] = useState(false)
  const [restarts, restart] = useReducer((count: number) => count + 1, 0)

  // The playlist may bring a new address for the same clip: it counts from the next load on.
  const load = useEffectEvent(() => {
    player.load(episode.protectedStreamUrl, playback.get().positionMillis)
    if (isPlayWanted()) player.play()
  })

  const trackReload = useEffectEvent((error: string) => {
    const { id: episodeId, number: episodeNumber, protectedStreamUrl: uri } = episode
    trackInfo('video_player-error-reload', { episodeId, episodeNumber, uri, error })
  })

  // biome-ignore lint/correctness/useExhaustiveDependencies: a restart begins anew
  useEffect(() => {
    if (!hasStream || !isWanted) return
    let failures = 0
    let retry: ReturnType<typeof setTimeout> | undefined

    const stopListening = player.listen({
      ready() {
        setIsReady(true)
        setIsFailing(false)
      },
      frame: () => setHasFrame(true),
      time() {
        failures = 0
      },
      error(message) {
        trackReload(message)
        setHasFrame(false)
        clearTimeout(retry)
        retry = setTimeout(load, getRetryWait(failures++))
        if (failures >= TOLD_FAILURES) setIsFailing(true)
      },
    })
    load()

    return () => {
      clearTimeout(retry)
      stopListening()
    }
  }, [player, hasStream, isWanted, restarts])

  return { hasStream, isReady, hasFrame, isFailing, restart }
}
