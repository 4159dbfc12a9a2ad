import { type RefObject, useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { Pressable, StyleSheet } from 'react-native'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import type { PlaylistEpisode } from '@/contract/records/playlist'
import { UnlockingLabel } from '@/modules/coins'
import type { VideoPlayer as ClipPlayer } from '@/platform/video.types'
import { localStorage } from '@/state/storage/localStorage'
import { createPlayback } from '../playback'
import type { PlayedSeries, PlayerEvents, VideoPlayerHandle } from '../playerEvents'
import { Subtitles } from '../subtitles/Subtitles'
import { Controls } from './Controls'
import { PLAYBACK_UPDATE_RATE_MS } from './constants'
import { StreamStatus } from './StreamStatus'
import { useClipInView } from './useClipInView'
import { useOverlay } from './useOverlay'
import { useReports } from './useReports'
import { useStream } from './useStream'
import { VideoDebugBox } from './VideoDebugBox'
import { VideoPoster } from './VideoPoster'

export interface VideoPlayerProps {
  player: ClipPlayer
  episode: PlaylistEpisode
  series: PlayedSeries
  isCurrent: boolean
  mayLoad: boolean
  startingPositionMillis: number
  events: RefObject<PlayerEvents>
  /** By episode; each page enters its own. */
  handles: Map<number, VideoPlayerHandle>
  /** The clip moves, or can't: others may use the line. */
  onServed: () => void
}

/** One episode on its page. Its clip is drawn beneath, by the player that the page has for the time being. */
export function VideoPlayer({
  player,
  episode,
  series,
  isCurrent,
  mayLoad,
  startingPositionMillis,
  events,
  handles,
  onServed,
}: VideoPlayerProps) {
  const [playback] = useState(() => createPlayback(startingPositionMillis))
  const [hasStarted, setHasStarted] = useState(false)
  /** The viewer, or somebody else, has paused: nothing starts by itself. */
  const isHeld = useRef(false)
  const overlay = useOverlay(series.isOnboardingFlow)
  const stream = useStream({
    player,
    playback,
    episode,
    mayLoad,
    isPlayWanted: () => isCurrent && !isHeld.current,
  })
  const { hasStream, isReady } = stream

  function act(action: string, steps: () => void) {
    try {
      steps()
    } catch (error) {
      const context = { message: 'Video player action failed', episodeId: episode.id, action }
      sendErrorToSentry({ name: 'VideoPlayerError', error, context: { extra: context } })
    }
  }

  const play = () =>
    act('play', () => {
      isHeld.current = false
      player.play()
    })

  const pause = () =>
    act('pause', () => {
      isHeld.current = true
      player.pause()
      overlay.show()
    })

  function togglePlay() {
    if (!hasStream) return
    if (stream.isFailing) stream.restart()
    else if (player.isPlaying) pause()
    else play()
  }

  function recordPosition(positionMillis: number) {
    const { durationMillis } = player
    const last = playback.get()
    if (positionMillis === last.positionMillis && durationMillis === last.durationMillis) return
    playback.record({ positionMillis, durationMillis })
    events.current.onLivePositionUpdate(episode, playback.get())
  }

  function seek(value: number) {
    if (playback.get().isPlaying) overlay.hideSoon()
    // Known before the first report of the time.
    const { durationMillis } = player
    if (durationMillis === 0) return
    act('seek', () => {
      player.seek(value * durationMillis)
      recordPosition(value * durationMillis)
      setHasStarted(true)
    })
  }

  const isServed = useRef(false)
  function serve() {
    if (!isServed.current) onServed()
    isServed.current = true
  }

  useClipInView({
    player,
    isCurrent,
    onArrive: () => events.current.onLivePositionUpdate(episode, playback.get()),
    onPlaying(isPlaying) {
      playback.record({ isPlaying })
      if (!isPlaying) return
      isHeld.current = false
      setHasStarted(true)
      overlay.hideSoon()
    },
    onTime(positionMillis) {
      recordPosition(positionMillis)
      serve()
    },
    onEnd: () => events.current.onFinish(episode),
    onLeave: () =>
      act('reset', () => {
        isHeld.current = false
        isServed.current = false
        player.pause()
        player.seek(0)
        playback.record({ positionMillis: 0, isPlaying: false })
        if (!series.isOnboardingFlow) overlay.hide()
      }),
  })

  const canStart = () => hasStream && isReady && !isHeld.current
  const startInView = useEffectEvent(() => {
    if (!canStart()) return
    play()
    events.current.onEpisodeStartsPlaying(episode)
  })
  const isStartable = isCurrent && hasStream && isReady
  useEffect(() => {
    if (isStartable) startInView()
  }, [isStartable])

  // Nothing plays here, so the way out stays in view.
  const isStuck = isCurrent && (!hasStream || stream.isFailing)
  const handleStandstill = useEffectEvent(() => {
    serve()
    overlay.show()
  })
  useEffect(() => {
    if (isStuck) handleStandstill()
  }, [isStuck])

  const isLocked = !hasStream && episode.cost > 0 && episode.number > 1
  const reachLockedEpisode = useEffectEvent(() => events.current.onLockedEpisodeReached(episode))
  useEffect(() => {
    if (isCurrent && isLocked) reachLockedEpisode()
  }, [isCurrent, isLocked])

  useReports({
    playback,
    isActive: isCurrent && hasStream,
    loadMetadata: { seriesSlug: series.slug, seriesId: series.id, episodeNumber: episode.number },
    onUpdateProgress: (positionMillis) => events.current.onUpdateProgress(episode, positionMillis),
    onUpdatePosition: (info) => events.current.onUpdatePosition(episode, info),
  })

  useLayoutEffect(() => {
    handles.set(episode.id, {
      startAhead() {
        if (canStart()) play()
      },
      play,
      pause,
      clearPauseByExternalTriggerFlag() {
        isHeld.current = false
      },
    })
    return () => void handles.delete(episode.id)
  })

  return (
    <>
      <VideoPoster posterUrl={episode.posterUrl} isVisible={!hasStream || !stream.hasFrame || !hasStarted} />
      {isCurrent && hasStream && <StreamStatus isLoading={!stream.hasFrame} isFailing={stream.isFailing} />}
      <Pressable
        testID="video-tap-area"
        style={StyleSheet.absoluteFill}
        disabled={isLocked}
        onPress={() => {
          // A clip that is on its way starts all the same.
          if (isReady || stream.isFailing) togglePlay()
          else overlay.show()
        }}
      >
        {stream.hasFrame && (
          <Subtitles
            playback={playback}
            isOverlayVisible={isCurrent && overlay.isVisible}
            subtitlesUrl={episode.subtitlesUrl}
            episodeId={episode.id}
            episodeNumber={episode.number}
            positionUpdateRateMs={PLAYBACK_UPDATE_RATE_MS}
          />
        )}
      </Pressable>
      {isCurrent && (
        <Controls
          playback={playback}
          series={series}
          isVisible={overlay.isVisible}
          episodeNumber={episode.number}
          onTogglePlay={togglePlay}
          onSeekSliderStart={overlay.show}
          onSeekSliderComplete={seek}
          onOpenEpisodesList={() => events.current.onOpenEpisodesList()}
          onPlaylistHeaderBack={() => events.current.onPlaylistHeaderBack()}
        />
      )}
      <UnlockingLabel episodeId={episode.id} />
      {localStorage.get('isVideoDebugVisible') && (
        <VideoDebugBox playback={playback} episodeNumber={episode.number} />
      )}
    </>
  )
}
