import type { VideoPlayer } from './video.types'

type Status = { status: string; error?: { message: string } }

/** As iOS does it: the clip before stays in the player until the next one's head has come. */
const native = {
  clip: '',
  isOn: false,
  heard: [] as string[],
  arrive: () => {},
  tellStatus: (_: Status) => {},
  addListener(event: string, listener: (status: Status) => void) {
    if (event === 'statusChange') native.tellStatus = listener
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
