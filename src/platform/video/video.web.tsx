import { useEffect, useLayoutEffect, useRef } from 'react'
import { View } from 'react-native'
import type { VideoPlayer, VideoPlayerOptions, VideoViewProps } from './video.types'
import { ListenerSet } from './videoListeners'

const RESERVE_SECONDS = 8

/** Browsers refuse sound on a page that nobody has touched. */
const isSoundAllowed = () => navigator.userActivation?.hasBeenActive ?? true

/** What may be the first touch; a swipe isn't one. */
const touches = ['click', 'keydown'] as const

class BrowserVideoPlayer implements VideoPlayer {
  readonly element = document.createElement('video')
  private readonly listeners = new ListenerSet()
  private readonly events = new AbortController()
  private isInView = false
  private isReady = false
  private hasFrame = false
  /** The clip waits while the page is hidden. */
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
    // Told after the tap that has brought the sound.
    this.on('volumechange', () => this.listeners.emit('mute', element.muted))
    this.on('pause', () => {
      // Also by the browser's own buttons, or at the end.
      if (element.paused && this.canBeSeen) this.isPlayWanted = false
      this.listeners.emit('playing', false)
    })
    this.on('timeupdate', () => {
      // A clip that is replaced goes back to 0 first.
      if (this.isInView && this.hasFrame) this.listeners.emit('time', this.positionMillis)
    })
    this.on('ended', () => this.listeners.emit('end'))
    this.on('enterpictureinpicture', () => this.listeners.emit('away', true))
    this.on('leavepictureinpicture', () => this.listeners.emit('away', false))
    this.on('error', () => this.listeners.emit('error', element.error?.message || 'Unknown error'))

    const { signal } = this.events
    document.addEventListener('visibilitychange', this.handleVisibility, { signal, capture: true })
    for (const touch of touches) {
      document.addEventListener(touch, this.restoreSound, { signal, capture: true, passive: true })
    }
  }

  /** In the page, or in the small window that stays when the page is hidden. */
  private get canBeSeen() {
    return document.visibilityState === 'visible' || document.pictureInPictureElement === this.element
  }

  /** False while a clip that was told to play is still loading. */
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
    const wanted = Math.min(currentTime + RESERVE_SECONDS, duration - 1)
    for (let range = 0; range < buffered.length; range++)
      if (buffered.start(range) <= currentTime && buffered.end(range) >= wanted) return true
    return false
  }

  load(uri: string, positionMillis: number) {
    this.isReady = false
    this.hasFrame = false
    this.isPlayWanted = false
    // With its head alone, a clip that isn't in the page yet would start hardly sooner than one that isn't loaded.
    if (!this.element.isConnected) this.element.preload = 'auto'
    this.element.src = positionMillis > 0 ? `${uri}#t=${positionMillis / 1000}` : uri
  }

  play() {
    this.isPlayWanted = true
    if (!this.canBeSeen) return
    const { element } = this
    element.muted = !isSoundAllowed()
    element.play().catch((error: DOMException) => {
      // The other refusals mean that a pause or another clip came first.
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
    // Without this the browser keeps what it has loaded.
    this.element.removeAttribute('src')
    this.element.load()
  }

  private on(event: keyof HTMLVideoElementEventMap, listener: () => void) {
    this.element.addEventListener(event, listener, { signal: this.events.signal })
  }

  private readonly restoreSound = () => {
    if (this.element.muted && isSoundAllowed()) this.element.muted = false
  }

  /** As phones do: the clip waits while the page is hidden. */
  private readonly handleVisibility = () => {
    if (this.canBeSeen) {
      if (this.isPlayWanted) this.play()
    } else if (!this.element.paused) {
      this.element.pause()
      // The element tells it later, when a page that closes is gone.
      this.listeners.emit('playing', false)
    }
  }
}

export const createVideoPlayer = (options: VideoPlayerOptions = {}): VideoPlayer =>
  new BrowserVideoPlayer(options)

export function VideoView({ player, style, isPictureInPictureEnabled = false }: VideoViewProps) {
  const host = useRef<View>(null)
  const { element } = player as BrowserVideoPlayer

  // Put there once: an element that moves stops playing.
  useLayoutEffect(() => (host.current as unknown as HTMLElement).append(element), [element])

  useEffect(() => {
    element.disablePictureInPicture = !isPictureInPictureEnabled
  }, [element, isPictureInPictureEnabled])

  return <View ref={host} style={style} pointerEvents="none" />
}
