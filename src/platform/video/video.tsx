import {
  createVideoPlayer as createExpoPlayer,
  type VideoPlayer as ExpoPlayer,
  VideoView as ExpoVideoView,
} from 'expo-video'
import { useEffect, useState } from 'react'
import { AppState, type AppStateStatus } from 'react-native'
import { buildSettings } from '../device/manifest'
import { onHeadphonesLost, onScreenOff } from './headphones'
import type { VideoPlayer, VideoPlayerOptions, VideoViewProps } from './video.types'
import { ListenerSet } from './videoListeners'

const TIME_REPORTS_SECONDS = 0.25
const RESERVE_SECONDS = 8
/** A clip that stops so shortly before the app is left was stopped by that; one that can play does so sooner. */
const LEAVING_MILLIS = 500
/** After the app was left, until its small window has opened. */
const OPENING_MILLIS = 1000
/** A player that was told to pause does so sooner. */
const PAUSING_MILLIS = 500

const toMillis = (seconds: number) => (Number.isFinite(seconds) ? seconds * 1000 : 0)

class PhoneVideoPlayer implements VideoPlayer {
  readonly player: ExpoPlayer = createExpoPlayer(null)
  readonly listeners = new ListenerSet()
  private request = 0
  /** A load that nobody can end but its answer. */
  private lastingLoad: Promise<unknown> | undefined
  private isReady = false
  private isStalled = false
  /** Until the new clip has come, iOS has the one before in the player. */
  private isReplacing = false
  /** What is to be once the clip can play and the viewer is here. */
  private isPlayWanted = false
  private pausedAt = 0
  private isReleased = false
  private isInSmallWindow = false
  private appState = AppState.currentState
  private leftAt = 0
  private stopTimer: ReturnType<typeof setTimeout> | undefined
  private readonly subscriptions = [
    AppState.addEventListener('change', (state) => this.follow(state)),
    // iPhones stop the clip by themselves.
    onHeadphonesLost(() => this.stop()),
    // The small window would go on in the pocket.
    onScreenOff(() => this.isInSmallWindow && this.stop()),
  ]

  constructor({ isLooping = false }: VideoPlayerOptions) {
    const { player, listeners } = this
    player.loop = isLooping
    player.addListener('playingChange', ({ isPlaying }) => {
      clearTimeout(this.stopTimer)
      // There the viewer has the system's buttons.
      if (this.isInSmallWindow) this.noticeChange(isPlaying)
      else if (isPlaying) this.noticeStart()
      else if (!this.isReplacing) this.awaitStart()
      listeners.emit('playing', isPlaying)
    })
    player.addListener('timeUpdate', ({ currentTime }) => {
      // Android counts on the small window: a clip goes on when the phone is locked, or when the window is closed.
      if (!this.isHere && performance.now() - this.leftAt > OPENING_MILLIS) player.pause()
      listeners.emit('time', toMillis(currentTime))
    })
    player.addListener('playToEnd', () => {
      // An Android tells it of a new player, too, which has no clip yet.
      if (isLooping || !this.isReady) return
      // Or who seeks then would start it there.
      this.pause()
      listeners.emit('end')
    })
    player.addListener('statusChange', ({ status, error }) => {
      clearTimeout(this.stopTimer)
      // iOS tells the error with the next status, too.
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
    // Until it knows the next clip's, an Android that has dropped one tells a huge negative one.
    return this.isReleased ? 0 : Math.max(toMillis(this.player.duration), 0)
  }

  get isBufferedAhead() {
    if (this.isReleased) return false
    const { bufferedPosition, currentTime, duration } = this.player
    return bufferedPosition >= Math.min(currentTime + RESERVE_SECONDS, duration - 1)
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
    clearTimeout(this.stopTimer)
    if (!this.isReplacing && this.isHere) this.player.play()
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
    this.request++
    clearTimeout(this.stopTimer)
    for (const subscription of this.subscriptions) subscription?.remove()
    this.player.release()
  }

  turnSmallWindow(isOpen: boolean) {
    this.isInSmallWindow = isOpen
    this.tellAway()
  }

  /** With the app in front, or in the small window that it leaves behind. */
  private get isHere() {
    return this.appState !== 'background' || this.isInSmallWindow
  }

  /**
   * Loads away from the main thread; a clip that a newer one has overtaken is skipped. On iPhones `expo-video` gives up
   * the load that runs for the next one, but loses sight of that one when the first has ended: a third would run beside
   * it, and the slower one would stay.
   */
  private async replace(uri: string, positionMillis: number) {
    const request = ++this.request
    const isOvertaking = this.isReplacing
    this.isReplacing = true
    try {
      if (this.lastingLoad) await this.lastingLoad
      if (request !== this.request) return
      const load = this.player.replaceAsync(uri)
      if (isOvertaking) this.lastingLoad = load.catch(() => {})
      await load
      if (request !== this.request) return
      this.isReplacing = false
      // First, or its start would be told as the viewer's place.
      if (positionMillis > 0) this.seek(positionMillis)
      if (this.player.status === 'readyToPlay') this.handleReady()
      if (this.isPlayWanted) this.play()
    } catch (error) {
      if (request === this.request && !this.isReleased) this.listeners.emit('error', String(error))
    }
  }

  /** The system stops what plays when the app is left, and doesn't let it go on; Android leaves alone what still loads. */
  private follow(state: AppStateStatus) {
    const wasInBackground = this.appState === 'background'
    this.appState = state
    this.tellAway()
    if (state === 'background') {
      clearTimeout(this.stopTimer)
      this.leftAt = performance.now()
      if (!this.isInSmallWindow && !this.player.playing) this.player.pause()
    } else if (wasInBackground && this.isPlayWanted) this.play()
  }

  private tellAway() {
    this.listeners.emit('away', this.appState !== 'active' || this.isInSmallWindow)
  }

  /**
   * An Android gives the button of headphones to the player that was heard last, whoever sees it. An earbud that is put
   * back in presses it, too.
   */
  private noticeStart() {
    if (this.isPlayWanted || !this.isPlaying) return
    // Or it is just stopping.
    const isStopping = performance.now() - this.pausedAt < PAUSING_MILLIS
    if (this.isHere && !isStopping) this.takeOver(true)
    else this.player.pause()
  }

  /** One that should play and doesn't was stopped, unless the app is being left. */
  private awaitStart() {
    clearTimeout(this.stopTimer)
    if (this.appState === 'background') return
    this.stopTimer = setTimeout(() => {
      if (!this.player.playing) this.noticeChange(false)
    }, LEAVING_MILLIS)
  }

  /** Also one that hasn't been told to play yet, since it is still loading. */
  private stop() {
    this.pause()
    this.listeners.emit('systemToggle', false)
  }

  /** Not by the app: a call came, another app speaks, or the viewer has used the small window's buttons. */
  private noticeChange(isPlaying: boolean) {
    // One that waits for data goes on by itself.
    if (isPlaying || this.player.status === 'readyToPlay') this.takeOver(isPlaying)
  }

  private takeOver(isPlaying: boolean) {
    if (isPlaying === this.isPlayWanted) return
    this.isPlayWanted = isPlaying
    this.listeners.emit('systemToggle', isPlaying)
  }

  private handleReady() {
    // The clip before may still tell that it is.
    if (this.isReplacing) return
    this.isReady = true
    // A call that came while the clip waited for data has stopped it unseen.
    if (this.isStalled && this.isPlayWanted) this.awaitStart()
    this.isStalled = false
    this.listeners.emit('ready')
  }
}

export const createVideoPlayer = (options: VideoPlayerOptions = {}): VideoPlayer =>
  new PhoneVideoPlayer(options)

export function VideoView({ player, style, isPictureInPictureEnabled = false }: VideoViewProps) {
  const phonePlayer = player as PhoneVideoPlayer
  const { player: source, listeners } = phonePlayer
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
      onFirstFrameRender={() => listeners.emit('frame')}
      onPictureInPictureStart={() => phonePlayer.turnSmallWindow(true)}
      onPictureInPictureStop={() => phonePlayer.turnSmallWindow(false)}
    />
  )
}
