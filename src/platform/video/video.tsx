import {
  createVideoPlayer as createExpoPlayer,
  type VideoPlayer as ExpoPlayer,
  VideoView as ExpoVideoView,
} from 'expo-video'
import { useEffect, useState } from 'react'
import { buildSettings } from '../device/manifest'
import { AppPresence } from './appPresence'
import { onHeadphonesLost, onScreenOff } from './headphones'
import { LoadQueue } from './loadQueue'
import { changePlayer, type PlayerCommand, type PlayerEvent, type PlayerState } from './playerState'
import type { VideoPlayer, VideoPlayerOptions, VideoViewProps } from './video.types'
import { ListenerSet } from './videoListeners'

const TIME_UPDATE_SECONDS = 0.25
const BUFFER_AHEAD_SECONDS = 8
/**
 * If a clip pauses without a call of `pause()` and stays paused for this long, the system has paused it. A shorter
 * pause can have other reasons: the clip may resume automatically, or the app may be moving to the background.
 */
const SYSTEM_PAUSE_MS = 500

const toMillis = (seconds: number) => (Number.isFinite(seconds) ? seconds * 1000 : 0)

class PhoneVideoPlayer implements VideoPlayer {
  readonly player: ExpoPlayer = createExpoPlayer(null)
  readonly listeners = new ListenerSet()
  private readonly loads = new LoadQueue(this.player)
  private state: PlayerState = { phase: 'loading', isPlayWanted: false, pausedAtMs: 0 }
  private isReleased = false
  private watchTimer: ReturnType<typeof setTimeout> | undefined
  readonly presence = new AppPresence({
    onAwayChange: (isAway) => this.listeners.emit('away', isAway),
    onLeave: () => this.change('app left'),
    // The system pauses players when the app moves to the background, but never resumes them.
    onReturn: () => {
      if (this.state.isPlayWanted) this.play()
    },
  })
  private readonly subscriptions = [
    // This event is only sent on Android. iOS pauses the player itself.
    onHeadphonesLost(() => this.change('interrupted')),
    // Android doesn't pause picture-in-picture when the phone is locked.
    onScreenOff(() => this.presence.isInPictureInPicture && this.change('interrupted')),
  ]

  constructor({ isLooping = false }: VideoPlayerOptions) {
    const { player, listeners, presence } = this
    player.loop = isLooping
    player.addListener('playingChange', ({ isPlaying }) => {
      this.change(isPlaying ? 'started' : 'stopped')
      listeners.emit('playing', isPlaying)
    })
    player.addListener('timeUpdate', ({ currentTime }) => {
      // When the viewer leaves the app, Android keeps the clip playing for picture-in-picture. Pause the clip if
      // picture-in-picture doesn't open, for example because the phone was locked, or if the viewer has closed it.
      if (!presence.isClipVisible && !presence.hasJustLeft) player.pause()
      listeners.emit('time', toMillis(currentTime))
    })
    player.addListener('playToEnd', () => {
      if (!isLooping) this.change('ended')
    })
    player.addListener('statusChange', ({ status, error }) => {
      this.change(status)
      // On iOS the event after an error contains the same error again, so only report it if the status is "error".
      if (status === 'error') listeners.emit('error', error?.message || 'Unknown error')
    })
    this.setInView(false)
  }

  get isPlaying() {
    return !this.isReleased && this.player.playing
  }

  get positionMillis() {
    return this.isReleased ? 0 : toMillis(this.player.currentTime)
  }

  get durationMillis() {
    // Until Android knows the duration of a new clip, it reports a large negative number.
    return this.isReleased ? 0 : Math.max(toMillis(this.player.duration), 0)
  }

  get isBufferedAhead() {
    if (this.isReleased) return false
    const { bufferedPosition, currentTime, duration } = this.player
    return bufferedPosition >= Math.min(currentTime + BUFFER_AHEAD_SECONDS, duration - 1)
  }

  load(uri: string, positionMillis: number) {
    if (this.isReleased) return
    this.change('load')
    void this.replace(uri, positionMillis)
  }

  play() {
    this.change('play')
  }

  pause() {
    this.change('pause')
  }

  seek(positionMillis: number) {
    if (!this.isReleased) this.player.currentTime = positionMillis / 1000
  }

  setInView(isInView: boolean) {
    if (this.isReleased) return
    this.player.timeUpdateEventInterval = isInView ? TIME_UPDATE_SECONDS : 0
    this.player.bufferOptions = {
      preferredForwardBufferDuration: isInView ? 20 : 3,
      minBufferForPlayback: 1,
    }
  }

  listen(...[listeners]: Parameters<VideoPlayer['listen']>) {
    return this.listeners.add(listeners)
  }

  release() {
    this.isReleased = true
    this.loads.cancel()
    clearTimeout(this.watchTimer)
    this.presence.stop()
    for (const subscription of this.subscriptions) subscription?.remove()
    this.player.release()
  }

  private async replace(uri: string, positionMillis: number) {
    try {
      const isLoaded = await this.loads.load(uri)
      if (!isLoaded) return
      this.change('opened')
      // Seek before the clip is ready. Otherwise position 0 would be reported as the viewer's position.
      if (positionMillis > 0) this.seek(positionMillis)
      if (this.player.status === 'readyToPlay') this.change('readyToPlay')
      if (this.state.isPlayWanted) this.play()
    } catch (error) {
      this.listeners.emit('error', String(error))
    }
  }

  private change(event: PlayerEvent) {
    if (this.isReleased) return
    clearTimeout(this.watchTimer)
    const { player, presence } = this
    const [state, ...commands] = changePlayer(this.state, event, {
      nowMs: performance.now(),
      isPlaying: player.playing,
      isReadyToPlay: player.status === 'readyToPlay',
      isInBackground: presence.isInBackground,
      isInPictureInPicture: presence.isInPictureInPicture,
    })
    this.state = state
    for (const command of commands) this.execute(command)
  }

  private execute(command: PlayerCommand) {
    switch (command) {
      case 'play':
        return this.player.play()
      case 'pause':
        return this.player.pause()
      case 'watch':
        this.watchTimer = setTimeout(() => this.change('still stopped'), SYSTEM_PAUSE_MS)
        return
      case 'system start':
        return this.listeners.emit('systemToggle', true)
      case 'system pause':
        return this.listeners.emit('systemToggle', false)
      default:
        return this.listeners.emit(command)
    }
  }
}

export const createVideoPlayer = (options: VideoPlayerOptions = {}): VideoPlayer =>
  new PhoneVideoPlayer(options)

export function VideoView({ player, style, isPictureInPictureEnabled = false }: VideoViewProps) {
  const { player: source, listeners, presence } = player as PhoneVideoPlayer
  const hasPictureInPicture = isPictureInPictureEnabled && buildSettings.hasPictureInPicture
  const [isPlaying, setIsPlaying] = useState(false)
  useEffect(() => listeners.add({ playing: setIsPlaying }), [listeners])

  return (
    <ExpoVideoView
      player={source}
      style={style}
      nativeControls={false}
      contentFit="contain"
      // With the default surface type, Android draws videos incorrectly if they are next to each other.
      surfaceType="textureView"
      allowsPictureInPicture={hasPictureInPicture}
      startsPictureInPictureAutomatically={hasPictureInPicture && isPlaying}
      onFirstFrameRender={() => listeners.emit('frame')}
      onPictureInPictureStart={() => presence.setPictureInPicture(true)}
      onPictureInPictureStop={() => presence.setPictureInPicture(false)}
    />
  )
}
