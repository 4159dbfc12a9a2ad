import { useEffect, useLayoutEffect, useRef } from 'react'
import { View } from 'react-native'
import type { VideoPlayer, VideoPlayerOptions, VideoViewProps } from './video.types'
import { interactions, takeVideoElement } from './videoElements'
import { ListenerSet } from './videoListeners'

const BUFFER_AHEAD_SECONDS = 8

/** Browsers block sound until the viewer has interacted with the page. */
const isSoundAllowed = () => navigator.userActivation?.hasBeenActive ?? true

class BrowserVideoPlayer implements VideoPlayer {
  readonly element = takeVideoElement()
  private readonly listeners = new ListenerSet()
  private readonly events = new AbortController()
  private isInView = false
  private isReady = false
  private hasFrame = false
  /** True after `play()`, even while the clip is paused because the page is hidden. */
  private isPlayWanted = false

  constructor({ isLooping = false }: VideoPlayerOptions) {
    const { element } = this
    element.loop = isLooping
    element.playsInline = true
    this.setInView(false)
    Object.assign(element.style, { width: '100%', height: '100%', objectFit: 'contain' })

    this.on('canplay', () => {
      this.isReady = true
      this.listeners.emit('ready')
    })
    this.on('waiting', () => this.listeners.emit('stall'))
    this.on('loadeddata', () => {
      if (this.hasFrame) return
      this.hasFrame = true
      this.listeners.emit('frame')
    })
    this.on('playing', () => {
      this.listeners.emit('playing', true)
      this.listeners.emit('mute', element.muted)
    })
    this.on('volumechange', () => this.listeners.emit('mute', element.muted))
    this.on('pause', () => {
      // The clip has ended, or was paused with the browser's media controls. Don't resume it later.
      if (element.paused && this.isVisible) this.isPlayWanted = false
      this.listeners.emit('playing', false)
    })
    this.on('timeupdate', () => {
      // When a clip is replaced, the element first reports position 0, even if the new clip starts later.
      if (this.isInView && this.hasFrame) this.listeners.emit('time', this.positionMillis)
    })
    this.on('ended', () => this.listeners.emit('end'))
    this.on('enterpictureinpicture', () => this.listeners.emit('away', true))
    this.on('leavepictureinpicture', () => this.listeners.emit('away', false))
    this.on('error', () => this.listeners.emit('error', element.error?.message || 'Unknown error'))

    const { signal } = this.events
    document.addEventListener('visibilitychange', this.handleVisibility, { signal, capture: true })
    for (const interaction of interactions) {
      document.addEventListener(interaction, this.unmute, { signal, capture: true, passive: true })
    }
  }

  private get isVisible() {
    return document.visibilityState === 'visible' || document.pictureInPictureElement === this.element
  }

  /** The element's `paused` isn't enough: it is already false while the clip is still loading. */
  get isPlaying() {
    return this.isReady && !this.element.paused
  }

  get positionMillis() {
    return this.element.currentTime * 1000
  }

  get durationMillis() {
    const { duration } = this.element
    return Number.isFinite(duration) ? duration * 1000 : 0
  }

  get isBufferedAhead() {
    const { buffered, currentTime, duration } = this.element
    const bufferEnd = Math.min(currentTime + BUFFER_AHEAD_SECONDS, duration - 1)
    for (let range = 0; range < buffered.length; range++)
      if (buffered.start(range) <= currentTime && buffered.end(range) >= bufferEnd) return true
    return false
  }

  load(uri: string, positionMillis: number) {
    this.isReady = false
    this.hasFrame = false
    this.isPlayWanted = false
    // An element that isn't in the page yet contains a clip that will be shown soon. Load its data in advance, because
    // browsers only load the metadata by default.
    if (!this.element.isConnected) this.element.preload = 'auto'
    this.element.src = positionMillis > 0 ? `${uri}#t=${positionMillis / 1000}` : uri
  }

  play() {
    this.isPlayWanted = true
    if (!this.isVisible) return
    const { element } = this
    element.muted = !isSoundAllowed()
    element.play().catch((error: DOMException) => {
      // "NotAllowedError" means that the browser blocks sound, so play the clip without it. After other errors do
      // nothing: `pause()` or a new clip has interrupted the start.
      if (error.name !== 'NotAllowedError' || element.muted) return
      element.muted = true
      element.play().catch(() => {})
    })
  }

  pause() {
    this.isPlayWanted = false
    this.element.pause()
  }

  seek(positionMillis: number) {
    this.element.currentTime = positionMillis / 1000
  }

  setInView(isInView: boolean) {
    this.isInView = isInView
    this.element.preload = isInView ? 'auto' : 'metadata'
  }

  listen(...[listeners]: Parameters<VideoPlayer['listen']>) {
    return this.listeners.add(listeners)
  }

  release() {
    this.events.abort()
    this.element.pause()
    // Without this, the browser would keep the loaded data in memory.
    this.element.removeAttribute('src')
    this.element.load()
  }

  private on(event: keyof HTMLVideoElementEventMap, listener: () => void) {
    this.element.addEventListener(event, listener, { signal: this.events.signal })
  }

  private readonly unmute = () => {
    if (this.element.muted && isSoundAllowed()) this.element.muted = false
  }

  /** Pauses the clip while the page is hidden, as phones do. */
  private readonly handleVisibility = () => {
    if (this.isVisible) {
      if (this.isPlayWanted) this.play()
    } else if (!this.element.paused) {
      this.element.pause()
      // Report the pause immediately. If the page is being closed, the element's own event would come too late.
      this.listeners.emit('playing', false)
    }
  }
}

export const createVideoPlayer = (options: VideoPlayerOptions = {}): VideoPlayer =>
  new BrowserVideoPlayer(options)

export function VideoView({ player, style, isPictureInPictureEnabled = false }: VideoViewProps) {
  const host = useRef<View>(null)
  const { element } = player as BrowserVideoPlayer

  // Append the element only on mount, because browsers pause a video whose element is moved within the page.
  useLayoutEffect(() => (host.current as unknown as HTMLElement).append(element), [element])

  useEffect(() => {
    element.disablePictureInPicture = !isPictureInPictureEnabled
  }, [element, isPictureInPictureEnabled])

  return <View ref={host} style={style} pointerEvents="none" />
}
