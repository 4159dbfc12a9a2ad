import {
  createVideoPlayer as createExpoPlayer,
  type VideoPlayer as ExpoPlayer,
  VideoView as ExpoVideoView,
} from 'expo-video'
import { useEffect, useState } from 'react'
import { AppState } from 'react-native'
import { buildSettings } from './manifest'
import type { VideoPlayer, VideoPlayerOptions, VideoViewProps } from './video.types'
import { ListenerSet } from './videoListeners'

const TIME_REPORTS_SECONDS = 0.25
const RESERVE_SECONDS = 8
/** Android stops a clip just before it tells that the app is left. */
const LEAVING_MILLIS = 500

const toMillis = (seconds: number) => (Number.isFinite(seconds) ? seconds * 1000 : 0)

class PhoneVideoPlayer implements VideoPlayer {
  readonly player: ExpoPlayer = createExpoPlayer(null)
  readonly listeners = new ListenerSet()
  private request = 0
  private isReady = false
  /** Until the new clip has come, iOS has the one before in the player. */
  private isReplacing = false
  private isPlayWanted = false
  private isReleased = false
  private isInSmallWindow = false
  private stoppedAt = 0
  private isAppInFront = true
  /** The system stops a clip when the app is left, and doesn't let it go on afterwards. */
  private readonly appState = AppState.addEventListener('change', (state) => {
    const wasInFront = this.isAppInFront
    this.isAppInFront = state === 'active'
    if (wasInFront && !this.isAppInFront && this.isStoppedOutside()) this.isPlayWanted = false
    if (this.isAppInFront && this.isPlayWanted && !this.isReplacing) this.player.play()
  })

  constructor({ isLooping = false }: VideoPlayerOptions) {
    const { player, listeners } = this
    player.loop = isLooping
    player.addListener('playingChange', ({ isPlaying }) => {
      if (!isPlaying) this.stoppedAt = performance.now()
      // There the viewer plays and pauses with the system's buttons.
      if (this.isInSmallWindow) this.isPlayWanted = isPlaying
      listeners.tell('playing', isPlaying)
    })
    listeners.add({
      pictureInPicture: (isActive) => {
        this.isInSmallWindow = isActive
      },
    })
    player.addListener('timeUpdate', ({ currentTime }) => listeners.tell('time', toMillis(currentTime)))
    player.addListener('playToEnd', () => isLooping || listeners.tell('end'))
    player.addListener('statusChange', ({ status, error }) => {
      // iOS tells the error with the next status, too.
      if (status === 'error') listeners.tell('error', error?.message || 'Unknown error')
      else if (status === 'readyToPlay') this.handleReady()
      else if (status === 'loading' && this.isReady) listeners.tell('stall')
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
    return this.isReleased ? 0 : toMillis(this.player.duration)
  }

  get hasReserve() {
    if (this.isReleased) return false
    const { bufferedPosition, currentTime, duration } = this.player
    return bufferedPosition >= Math.min(currentTime + RESERVE_SECONDS, duration - 1)
  }

  load(uri: string, positionMillis: number) {
    if (this.isReleased) return
    this.pause()
    this.isReady = false
    this.isReplacing = true
    this.request++
    void this.replace(uri, positionMillis, this.request)
  }

  play() {
    if (this.isReleased) return
    this.isPlayWanted = true
    if (!this.isReplacing) this.player.play()
  }

  pause() {
    this.isPlayWanted = false
    if (!this.isReleased) this.player.pause()
  }

  seek(positionMillis: number) {
    if (!this.isReleased) this.player.currentTime = positionMillis / 1000
  }

  setInView(isInView: boolean) {
    if (this.isReleased) return
    this.player.timeUpdateEventInterval = isInView ? TIME_REPORTS_SECONDS : 0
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
    this.appState.remove()
    this.player.release()
  }

  /** Loads away from the main thread; an answer that a newer clip has overtaken is dropped. */
  private async replace(uri: string, positionMillis: number, request: number) {
    try {
      await this.player.replaceAsync(uri)
      if (request !== this.request) return
      this.isReplacing = false
      // First, or its start would be told as the viewer's place.
      if (positionMillis > 0) this.seek(positionMillis)
      if (this.player.status === 'readyToPlay') this.handleReady()
      if (this.isPlayWanted) this.play()
    } catch (error) {
      if (request === this.request && !this.isReleased) this.listeners.tell('error', String(error))
    }
  }

  /** The headphones were pulled out, or another app speaks. */
  private isStoppedOutside() {
    const { playing, status } = this.player
    return !playing && status === 'readyToPlay' && performance.now() - this.stoppedAt > LEAVING_MILLIS
  }

  private handleReady() {
    // The clip before may still tell that it is.
    if (this.isReplacing) return
    this.isReady = true
    this.listeners.tell('ready')
  }
}

export const createVideoPlayer = (options: VideoPlayerOptions = {}): VideoPlayer =>
  new PhoneVideoPlayer(options)

export function VideoView({ player, style, isPictureInPictureEnabled = false }: VideoViewProps) {
  const { player: source, listeners } = player as PhoneVideoPlayer
  const hasSmallWindow = isPictureInPictureEnabled && buildSettings.hasPictureInPicture
  const [isPlaying, setIsPlaying] = useState(false)
  useEffect(() => listeners.add({ playing: setIsPlaying }), [listeners])

  return (
    <ExpoVideoView
      player={source}
      style={style}
      nativeControls={false}
      contentFit="contain"
      // Android draws neighbouring surfaces wrongly otherwise.
      surfaceType="textureView"
      allowsPictureInPicture={hasSmallWindow}
      startsPictureInPictureAutomatically={hasSmallWindow && isPlaying}
      onFirstFrameRender={() => listeners.tell('frame')}
      onPictureInPictureStart={() => listeners.tell('pictureInPicture', true)}
      onPictureInPictureStop={() => listeners.tell('pictureInPicture', false)}
    />
  )
}
