import { getRetryWait } from '@/platform/retryWait'
import type { VideoPlayer } from '@/platform/video.types'
import {
  type ClipEvent,
  type ClipState,
  changeClip,
  isActive,
  isOver,
  isWatched,
  shouldPlay,
} from './clipState'
import type { Playback, PlaybackInfo } from './usePlayback'

export interface ClipSource {
  id: number
  /** Empty while the clip is locked. */
  uri: string
  /** Where it starts when the reel opens with it. */
  positionMillis: number
  posterUrl: string
  /** The clip's landscape picture. One of another shape takes its place at once, in the middle of the clip. */
  isWide?: boolean
}

/** What a reel tells of its clips. */
export interface ReelEvents {
  /** It is in view and has a stream. */
  onEnter?: (clip: Clip) => void
  /** For the first time since it came into view. */
  onStart?: (clip: Clip) => void
  onPlaying?: (clip: Clip) => void
  /** By the viewer. */
  onSeek?: (clip: Clip) => void
  /** It is back at its start; with what was last known of it. */
  onLeave?: (clip: Clip, last: PlaybackInfo) => void
  /** It has ended, and the viewer hasn't moved on. */
  onOver?: (clip: Clip) => void
  /** For the statistics: the clip has already done what it can about it. */
  onFault: (clip: Clip, fault: ClipFault, error: unknown) => void
}

/** What the player refused to do, a stream that was lost and is loaded again, or a time before the start. */
export type ClipFault =
  'load' | 'play' | 'pause' | 'seek' | 'reset' | 'close' | 'query' | 'lost stream' | 'negative position'

export interface Clip extends Playback {
  readonly source: ClipSource
  tell: (event: ClipEvent) => void
  toggle: () => void
  /** A tap on the picture: plays or pauses it, unless it has just brought the sound. */
  press: () => void
  /** To a part of its length, from 0 to 1. */
  seek: (part: number) => void
  /** Where it will begin when it comes into view. */
  startAt: (positionMillis: number) => void
  /** At once, where it would wait. */
  retry: () => void
  /** An address that comes later counts from the next load on, except for a picture of another shape. */
  setSource: (source: ClipSource) => void
  allowLoading: () => void
  dispose: () => void
}

/** Failures in a row after which the viewer is told. */
const TOLD_FAILURES = 3
/** In ms, after which a clip that tells nothing counts as one that fails; it may come all the same. */
const PATIENCE = 20_000

interface ClipProps {
  player: VideoPlayer
  source: ClipSource
  /** Where it begins. */
  positionMillis: number
  /** Of a clip that the player has already. */
  known?: Pick<PlaybackInfo, 'status' | 'hasFrame'>
  events: { readonly current: ReelEvents }
  /** Others may use the line: it has enough ahead, or nothing to load. */
  onServed: (clip: Clip) => void
  /** Something lies over it. */
  isCovered: () => boolean
}

/** A clip while a player holds it: the state says what should be, and the player is told to follow. */
export function createClip({
  player,
  source: firstSource,
  positionMillis: firstPosition,
  known,
  events,
  onServed,
  isCovered,
}: ClipProps): Clip {
  let source = firstSource
  let info: PlaybackInfo = {
    place: 'away',
    status: 'none',
    isHeld: false,
    hasFrame: false,
    isPlaying: false,
    isSilent: false,
    positionMillis: firstPosition,
    durationMillis: 0,
    ...known,
  }
  const watchers = new Set<() => void>()
  let hasStarted = false
  let failures = 0
  let waitingRetry: ReturnType<typeof setTimeout> | undefined
  let patience: ReturnType<typeof setTimeout> | undefined

  function record(changes: Partial<PlaybackInfo>) {
    info = { ...info, ...changes }
    for (const watcher of [...watchers]) watcher()
  }

  function watchWaiting() {
    if (isWatched(info) && (info.status === 'loading' || info.status === 'stalled')) {
      patience ??= setTimeout(() => tell('fail'), PATIENCE)
    } else {
      clearTimeout(patience)
      patience = undefined
    }
  }

  function attempt(action: ClipFault, steps: () => void) {
    try {
      steps()
    } catch (error) {
      events.current.onFault(clip, action, error)
    }
  }

  /**
   * Whoever hears of a change here may tell the next one at once, in the middle of this: `last` and `state` are of this
   * change, `info` is of the latest.
   */
  function tell(event: ClipEvent) {
    // An unlock may end, or a wish to play on come, while another screen lies over this one.
    if (event === 'release' && isCovered()) return
    const last = info
    const next = changeClip(last, event)
    // A viewer's place may be the very end, from where a player would begin anew.
    const isAtEnd = player.durationMillis > 0 && last.positionMillis >= player.durationMillis
    const isSpent = isAtEnd && last.status !== 'ended' && !shouldPlay(last) && shouldPlay(next)
    const state: ClipState = isSpent ? { ...next, status: 'ended' } : next
    const [wasWatched, isNowWatched] = [isWatched(last), isWatched(state)]
    if (wasWatched && !isNowWatched) {
      leave(last, state)
      return
    }

    record(state)
    watchWaiting()
    if (isNowWatched && !wasWatched) player.setInView(true)
    // The player may have stopped for reasons of its own; so a wish of the viewer's always reaches it.
    const starts = shouldPlay(state) && (!shouldPlay(last) || event === 'release')
    if (starts)
      attempt('play', () => {
        if (last.status === 'ended') player.seek(0)
        player.play()
      })
    else if (event === 'hold' || (shouldPlay(last) && !shouldPlay(state)))
      attempt('pause', () => player.pause())

    if (isActive(state) && !isActive(last)) events.current.onEnter?.(clip)
    if (starts && !hasStarted) {
      hasStarted = true
      events.current.onStart?.(clip)
    }
    if (isNowWatched && (state.status === 'failing' || !source.uri)) onServed(clip)
    if (isOver(state) && !isOver(last)) events.current.onOver?.(clip)
    if (isNowWatched && !wasWatched) clip.retry()
  }

  function leave(last: PlaybackInfo, state: ClipState) {
    record({ ...state, positionMillis: 0, isPlaying: false })
    watchWaiting()
    hasStarted = false
    attempt('reset', () => {
      player.pause()
      player.seek(0)
      player.setInView(false)
    })
    if (isActive(last)) events.current.onLeave?.(clip, last)
  }

  function load() {
    clearTimeout(waitingRetry)
    waitingRetry = undefined
    attempt('load', () => {
      player.load(source.uri, info.positionMillis)
      // Told this early, it loses no time once it is ready.
      if (isWatched(info) && !info.isHeld) player.play()
    })
  }

  function loadAnew() {
    failures = 0
    tell('load')
    load()
  }

  function recordPosition(positionMillis: number) {
    const { durationMillis } = player
    if (positionMillis !== info.positionMillis || durationMillis !== info.durationMillis)
      record({ positionMillis, durationMillis })
  }

  let isAway = false
  let hasEndedAway = false
  const stopListening = player.listen({
    ready() {
      tell('ready')
      if (!isWatched(info)) onServed(clip)
    },
    stall: () => tell('stall'),
    frame() {
      record({ hasFrame: info.status !== 'none' })
      if (!isWatched(info)) onServed(clip)
    },
    playing(isPlaying) {
      if (isPlaying) hasEndedAway = false
      if (!isWatched(info) || isPlaying === info.isPlaying) return
      record({ isPlaying })
      events.current.onPlaying?.(clip)
    },
    time(positionMillis) {
      // What loads, or tries to, may tell of its start first.
      if (!isWatched(info) || info.status === 'loading' || info.status === 'failing') return
      failures = 0
      if (positionMillis < 0) events.current.onFault(clip, 'negative position', positionMillis)
      recordPosition(Math.max(positionMillis, 0))
      if (player.hasReserve) onServed(clip)
    },
    outside(isPlaying) {
      // Nobody sees it, or the player still has another one.
      if (isPlaying && (!isActive(info) || isCovered())) attempt('pause', () => player.pause())
      else if (isWatched(info)) tell(isPlaying ? 'release' : 'hold')
    },
    silence: (isSilent) => record({ isSilent }),
    end() {
      // The last report of the time was a moment before.
      if (isWatched(info)) recordPosition(player.durationMillis)
      if (isAway) hasEndedAway = true
      else tell('end')
    },
    away(isNowAway) {
      isAway = isNowAway
      if (isAway || !hasEndedAway) return
      hasEndedAway = false
      tell('end')
    },
    error(message) {
      if (info.status === 'none') return
      events.current.onFault(clip, 'lost stream', message)
      clearTimeout(waitingRetry)
      waitingRetry = setTimeout(load, getRetryWait(failures++))
      record({ hasFrame: false })
      tell(failures < TOLD_FAILURES ? 'load' : 'fail')
    },
  })

  const clip: Clip = {
    get source() {
      return source
    },
    get: () => info,
    subscribe(watcher) {
      watchers.add(watcher)
      return () => void watchers.delete(watcher)
    },
    tell,
    toggle() {
      if (!isWatched(info)) return
      if (info.status === 'failing') clip.retry()
      else {
        let isPlaying = true
        attempt('query', () => {
          isPlaying = player.isPlaying
        })
        tell(isPlaying ? 'hold' : 'release')
      }
    },
    press() {
      if (!info.isSilent || !info.isPlaying) clip.toggle()
    },
    seek(part) {
      // Known before the first report of the time.
      const positionMillis = part * player.durationMillis
      if (player.durationMillis === 0) return
      tell('seek')
      attempt('seek', () => {
        player.seek(positionMillis)
        recordPosition(positionMillis)
      })
      events.current.onSeek?.(clip)
    },
    startAt(positionMillis) {
      record({ positionMillis })
      if (info.status === 'loading') load()
      else if (info.status !== 'none') attempt('seek', () => player.seek(positionMillis))
    },
    retry() {
      if (waitingRetry !== undefined || info.status === 'failing') loadAnew()
    },
    setSource(newSource) {
      const isReshaped = newSource.isWide !== source.isWide
      source = newSource
      const { status } = info
      if (!isReshaped || status === 'none') return
      // The last report of the time may be a moment old.
      if (status === 'ready' || status === 'stalled') recordPosition(player.positionMillis)
      if (status === 'ended') {
        tell('seek')
        recordPosition(0)
      }
      loadAnew()
    },
    allowLoading() {
      if (info.status !== 'none' || !source.uri) return
      tell('load')
      load()
    },
    dispose() {
      clearTimeout(waitingRetry)
      attempt('close', () => player.pause())
      tell('away')
      stopListening()
    },
  }
  return clip
}
