import type { VideoListeners, VideoPlayer } from './video.types'
import { ListenerSet } from './videoListeners'

/**
 * A player without a video. Tests check which of its methods the app has called, and emit the events of a real player.
 */
export class TestVideoPlayer implements VideoPlayer {
  isPlaying = false
  positionMillis = 0
  durationMillis = 12_000
  isBufferedAhead = true
  isReleased = false
  readonly loads: [uri: string, positionMillis: number][] = []
  private readonly listeners = new ListenerSet()

  /** The clip that was loaded last. */
  get uri() {
    return this.loads.at(-1)?.[0] ?? ''
  }

  load(uri: string, positionMillis: number) {
    this.loads.push([uri, positionMillis])
  }

  play() {
    this.isPlaying = true
    this.emit('playing', true)
  }

  pause() {
    this.isPlaying = false
    this.emit('playing', false)
  }

  seek(positionMillis: number) {
    this.positionMillis = positionMillis
  }

  setInView() {}

  release() {
    this.isReleased = true
  }

  listen(listeners: Partial<VideoListeners>) {
    return this.listeners.add(listeners)
  }

  emit<Name extends keyof VideoListeners>(name: Name, ...values: Parameters<VideoListeners[Name]>) {
    this.listeners.emit(name, ...values)
  }
}

/** The players that the current test has created. */
export const testPlayers: TestVideoPlayer[] = []

/** Replaces the function of the same name in `video.tsx` during tests. */
export function createVideoPlayer() {
  const player = new TestVideoPlayer()
  testPlayers.push(player)
  return player
}

export const VideoView = () => null

export function findPlayer(uri: string) {
  const player = testPlayers.find((one) => one.uri === uri)
  if (!player) throw new Error(`No player has ${uri}`)
  return player
}

export const getPlayingClips = () => testPlayers.filter(({ isPlaying }) => isPlaying).map(({ uri }) => uri)
