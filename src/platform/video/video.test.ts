import { AppState, type AppStateStatus } from 'react-native'
import type { VideoPlayer } from './video.types'

type Status = { status: string; error?: { message: string } }

/** Behaves like the player of iOS: the previous clip stays until the next one has loaded. */
const mockNative = {
  clip: '',
  playing: false,
  playedClips: new Set<string>(),
  status: 'readyToPlay',
  finishLoading: () => {},
  emitStatus: (_: Status) => {},
  emitPlaying: (_: { isPlaying: boolean }) => {},
  addListener(event: string, listener: () => void) {
    if (event === 'statusChange') mockNative.emitStatus = listener
    if (event === 'playingChange') mockNative.emitPlaying = listener
  },
  play() {
    mockNative.playing = true
    if (mockNative.clip) mockNative.playedClips.add(mockNative.clip)
  },
  pause() {
    mockNative.playing = false
  },
  pauseBySystem() {
    mockNative.playing = false
    mockNative.emitPlaying({ isPlaying: false })
  },
  replaceAsync: (clip: string) =>
    new Promise<void>((resolve) => {
      mockNative.finishLoading = () => {
        mockNative.clip = clip
        if (mockNative.playing) mockNative.playedClips.add(clip)
        resolve()
      }
    }),
}
jest.mock('expo-video', () => ({ createVideoPlayer: () => mockNative, VideoView: () => null }))

type PhonePlayer = VideoPlayer & { presence: { setPictureInPicture: (isOpen: boolean) => void } }

// Tests import the browser version by default. Only the full file name `video.tsx` loads the one for phones.
const { createVideoPlayer }: { createVideoPlayer: () => PhonePlayer } = jest.requireActual('./video.tsx')

const pass = (ms: number) => jest.advanceTimersByTimeAsync(ms)

function finishLoading() {
  mockNative.finishLoading()
  return pass(0)
}

beforeEach(() => {
  jest.useFakeTimers()
  mockNative.status = 'readyToPlay'
})

it('starts a new clip only after play(), and never the previous one', async () => {
  const player = createVideoPlayer()
  player.load('first', 0)
  await finishLoading()
  player.play()
  mockNative.playedClips.clear()

  player.load('second', 0)
  await finishLoading()
  player.load('third', 0)
  player.play()
  expect([...mockNative.playedClips]).toEqual([])
  await finishLoading()
  expect([...mockNative.playedClips]).toEqual(['third'])
})

it('reports an error only once, even if iOS repeats it with the next status', () => {
  const onError = jest.fn()
  createVideoPlayer().listen({ error: onError })
  mockNative.emitStatus({ status: 'error', error: { message: 'offline' } })
  mockNative.emitStatus({ status: 'loading', error: { message: 'offline' } })
  expect(onError).toHaveBeenCalledTimes(1)
})

interface Departure {
  title: string
  leave: (moveToBackground: () => void, player: PhonePlayer) => unknown
  isPlaying: boolean
}

it.each<Departure>([
  {
    title: 'resumes a clip that Android has paused',
    leave(moveToBackground) {
      mockNative.pauseBySystem()
      moveToBackground()
    },
    isPlaying: true,
  },
  {
    title: 'resumes a clip that iOS has paused',
    leave(moveToBackground) {
      moveToBackground()
      mockNative.pauseBySystem()
    },
    isPlaying: true,
  },
  {
    title: 'resumes a clip that was loading',
    async leave(moveToBackground) {
      mockNative.pauseBySystem()
      mockNative.status = 'loading'
      await pass(60_000)
      moveToBackground()
    },
    isPlaying: true,
  },
  {
    title: 'keeps a clip paused that stopped because the headphones were unplugged',
    async leave(moveToBackground) {
      mockNative.pauseBySystem()
      await pass(60_000)
      moveToBackground()
    },
    isPlaying: false,
  },
  {
    title: 'keeps a clip paused that was paused in picture-in-picture',
    async leave(moveToBackground, { presence }) {
      presence.setPictureInPicture(true)
      moveToBackground()
      await pass(60_000)
      mockNative.pauseBySystem()
      presence.setPictureInPicture(false)
    },
    isPlaying: false,
  },
])('$title, when the viewer returns to the app', async ({ leave, isPlaying }) => {
  let changeAppState = (_: AppStateStatus) => {}
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    changeAppState = listener as typeof changeAppState
    return { remove() {} }
  })
  const player = createVideoPlayer()
  player.load('clip', 0)
  await finishLoading()
  player.play()

  await pass(60_000)
  await leave(() => changeAppState('background'), player)
  await pass(60_000)
  changeAppState('active')
  expect(mockNative.playing).toBe(isPlaying)
})
