import { AppState, type AppStateStatus } from 'react-native'
import type { VideoPlayer } from './video.types'

type Status = { status: string; error?: { message: string } }

/** As iOS does it: the clip before stays in the player until the next one's head has come. */
const native = {
  clip: '',
  isOn: false,
  heard: [] as string[],
  arrive: () => {},
  status: 'readyToPlay',
  tellStatus: (_: Status) => {},
  tellPlaying: (_: { isPlaying: boolean }) => {},
  addListener(event: string, listener: () => void) {
    if (event === 'statusChange') native.tellStatus = listener
    if (event === 'playingChange') native.tellPlaying = listener
  },
  get playing() {
    return native.isOn
  },
  stopBySystem() {
    native.isOn = false
    native.tellPlaying({ isPlaying: false })
  },
  play() {
    native.isOn = true
    if (native.clip) native.heard.push(native.clip)
  },
  pause() {
    native.isOn = false
  },
  replaceAsync: (clip: string) =>
    new Promise<void>((resolve) => {
      native.arrive = () => {
        native.clip = clip
        if (native.isOn) native.heard.push(clip)
        resolve()
      }
    }),
}
jest.mock('expo-video', () => ({ createVideoPlayer: () => native, VideoView: () => null }))

// The phones' twin; without its ending the tests would get the browser's.
const { createVideoPlayer }: { createVideoPlayer: () => VideoPlayer } = jest.requireActual('./video.tsx')

async function arrive() {
  native.arrive()
  await Promise.resolve()
}

it('waits with a new clip until it is told to play, and never plays the one before', async () => {
  const player = createVideoPlayer()
  player.load('first', 0)
  await arrive()
  player.play()
  native.heard = []

  player.load('second', 0)
  await arrive()
  player.load('third', 0)
  player.play()
  expect(native.heard).toEqual([])
  await arrive()
  expect(new Set(native.heard)).toEqual(new Set(['third']))
})

it('tells a failure once', () => {
  const onError = jest.fn()
  createVideoPlayer().listen({ error: onError })
  native.tellStatus({ status: 'error', error: { message: 'offline' } })
  // What went wrong is told until the next clip has come.
  native.tellStatus({ status: 'loading', error: { message: 'offline' } })
  expect(onError).toHaveBeenCalledTimes(1)
})

const leaveByAndroid = (leave: () => void) => {
  native.stopBySystem()
  leave()
}
const leaveByIos = (leave: () => void) => {
  leave()
  native.stopBySystem()
}
const waitLong = () => jest.advanceTimersByTime(60_000)

type PhonePlayer = VideoPlayer & { turnSmallWindow: (isOpen: boolean) => void }

it.each<[string, boolean, (leave: () => void, player: PhonePlayer) => void]>([
  ['goes on with a clip that played on Android', true, leaveByAndroid],
  ['goes on with a clip that played on an iPhone', true, leaveByIos],
  [
    'goes on with a clip that was loading',
    true,
    (leave) => {
      native.stopBySystem()
      native.status = 'loading'
      waitLong()
      leave()
    },
  ],
  [
    'keeps quiet after the headphones were pulled out',
    false,
    (leave) => {
      native.stopBySystem()
      waitLong()
      leave()
    },
  ],
  [
    'keeps quiet after a pause in the small window',
    false,
    (leave, player) => {
      player.turnSmallWindow(true)
      leave()
      waitLong()
      native.stopBySystem()
      player.turnSmallWindow(false)
    },
  ],
])('%s, when the app is back', async (_, isPlaying, leave) => {
  jest.useFakeTimers()
  native.status = 'readyToPlay'
  let changeAppState = (_: AppStateStatus) => {}
  jest.spyOn(AppState, 'addEventListener').mockImplementation((_, listener) => {
    changeAppState = listener as typeof changeAppState
    return { remove() {} }
  })
  const player = createVideoPlayer() as PhonePlayer
  player.load('clip', 0)
  await arrive()
  player.play()

  waitLong()
  leave(() => changeAppState('background'), player)
  waitLong()
  changeAppState('active')
  expect(native.isOn).toBe(isPlaying)
  jest.useRealTimers()
})
