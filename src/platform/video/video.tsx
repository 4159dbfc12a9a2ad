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
import type { VideoPlayer, VideoPlayerOptions, VideoViewProps } from './video.types'
import { ListenerSet } from './videoListeners'

const TIME_UPDATE_SECONDS = 0.25
const BUFFER_AHEAD_SECONDS = 8
/**
 * If a clip pauses without a call of `pause()` and stays paused for this long, the system has paused it. A shorter
 * pause can have other reasons: the clip may resume automatically, or the app may be moving to the background.
 */
const SYSTEM_PAUSE_MS = 500
/** After `pause()`, the native player can still report that it is playing, but only for this long. */
const PAUSE_DELAY_MS = 500

const toMillis = (seconds: number) => (Number.isFinite(seconds) ? seconds * 1000 : 0)

class PhoneVideoPlayer implements VideoPlayer {
  readonly player: ExpoPlayer = createExpoPlayer(null)
  readonly listeners = new ListenerSet()
  private readonly loads = new LoadQueue(this.player)
  private isReady = false
  private isStalled = false
  private isReleased = false
  /** True after `play()`, even while the clip is still loading or the app is in the background. */
  private isPlayWanted = false
  private pausedAt = 0
  private systemPauseTimer: ReturnType<typeof setTimeout> | undefined
  readonly presence = new AppPresence({
    onAwayChange: (isAway) => this.listeners.emit('away', isAway),
    onLeave: () => {
      clearTimeout(this.systemPauseTimer)
      // Android only pauses clips that are playing, so a clip that is still loading would start in the background.
      if (!this.presence.isInPictureInPicture && !this.player.playing) this.player.pause()
    },
    onReturn: () => {
      if (this.isPlayWanted) this.play()
    },
  })
  private readonly subscriptions = [
    // This event is only sent on Android. iOS pauses the player itself.
    onHeadphonesLost(() => this.pauseBySystem()),
    // Android doesn't pause picture-in-picture when the phone is locked.
    onScreenOff(() => this.presence.isInPictureInPicture && this.pauseBySystem()),
  ]

  constructor({ isLooping = false }: VideoPlayerOptions) {
    const { player, listeners, presence } = this
    player.loop = isLooping
    player.addListener('playingChange', ({ isPlaying }) => {
      clearTimeout(this.systemPauseTimer)
      // The buttons of picture-in-picture control the player directly, without calling `play()` or `pause()`.
      if (presence.isInPictureInPicture) this.handleSystemToggle(isPlaying)
      else if (isPlaying) this.handleStart()
      else if (!this.loads.isReplacing) this.watchForSystemPause()
      listeners.emit('playing', isPlaying)
    })
    player.addListener('timeUpdate', ({ currentTime }) => {
      // When the viewer leaves the app, Android keeps the clip playing for picture-in-picture. Pause the clip if
      // picture-in-picture doesn't open, for example because the phone was locked, or if the viewer has closed it.
      if (!presence.isClipVisible && !presence.hasJustLeft) player.pause()
      listeners.emit('time', toMillis(currentTime))
    })
    player.addListener('playToEnd', () => {
      // Before a new player has loaded a clip, Android also reports that playback has ended.
      if (isLooping || !this.isReady) return
      // After the end of a clip, the next `seek()` would resume it, so pause the player.
      this.pause()
      listeners.emit('end')
    })
    player.addListener('statusChange', ({ status, error }) => {
      clearTimeout(this.systemPauseTimer)
      // On iOS the event after an error contains the same error again, so only report it if the status is "error".
      if (status === 'error') listeners.emit('error', error?.message || 'Unknown error')
      else if (status === 'readyToPlay') this.handleReady()
      else if (status === 'loading' && this.isReady) {
        this.isStalled = true
        listeners.emit('stall')
      }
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
    this.pause()
    this.isReady = false
    void this.replace(uri, positionMillis)
  }

  play() {
    if (this.isReleased) return
    this.isPlayWanted = true
    clearTimeout(this.systemPauseTimer)
    if (!this.loads.isReplacing && this.presence.isClipVisible) this.player.play()
  }

  pause() {
    this.isPlayWanted = false
    this.pausedAt = performance.now()
    if (!this.isReleased) this.player.pause()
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
    clearTimeout(this.systemPauseTimer)
    this.presence.stop()
    for (const subscription of this.subscriptions) subscription?.remove()
    this.player.release()
  }

  private async replace(uri: string, positionMillis: number) {
    try {
      const isLoaded = await this.loads.load(uri)
      if (!isLoaded) return
      // Seek before the clip is ready. Otherwise position 0 would be reported as the viewer's position.
      if (positionMillis > 0) this.seek(positionMillis)
      if (this.player.status === 'readyToPlay') this.handleReady()
      if (this.isPlayWanted) this.play()
    } catch (error) {
      this.listeners.emit('error', String(error))
    }
  }

  private handleReady() {
    // Until the new clip has loaded, the player reports the status of the previous one.
    if (this.loads.isReplacing) return
    this.isReady = true
    // A phone call can pause a stalled clip without a `playingChange` event, so check for such a pause here.
    if (this.isStalled && this.isPlayWanted) this.watchForSystemPause()
    this.isStalled = false
    this.listeners.emit('ready')
  }

  /**
   * Handles a clip that has started without a call of `play()`. When the viewer presses the play button of headphones
   * or puts an earbud back in, Android starts the player that played last, even if its page is hidden.
   */
  private handleStart() {
    if (this.isPlayWanted || !this.isPlaying) return
    const isPausing = performance.now() - this.pausedAt < PAUSE_DELAY_MS
    if (this.presence.isClipVisible && !isPausing) this.reportSystemToggle(true)
    else this.player.pause()
  }

  private watchForSystemPause() {
    clearTimeout(this.systemPauseTimer)
    if (this.presence.isInBackground) return
    this.systemPauseTimer = setTimeout(() => {
      if (!this.player.playing) this.handleSystemToggle(false)
    }, SYSTEM_PAUSE_MS)
  }

  /** Pauses the clip, even if it is still loading, and reports this as a pause by the system. */
  private pauseBySystem() {
    this.pause()
    this.listeners.emit('systemToggle', false)
  }

  private handleSystemToggle(isPlaying: boolean) {
    // If the status isn't "readyToPlay", the clip is only waiting for data, and will resume automatically.
    if (isPlaying || this.player.status === 'readyToPlay') this.reportSystemToggle(isPlaying)
  }

  private reportSystemToggle(isPlaying: boolean) {
    if (isPlaying === this.isPlayWanted) return
    this.isPlayWanted = isPlaying
    this.listeners.emit('systemToggle', isPlaying)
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
