import { findPlayer, getPlayingClips, testPlayers } from '@/platform/video/testVideoPlayer'
import type { ClipSource } from './clip.types'
import { createReel } from './createReel'
import { prepareClip } from './preparedClip'

jest.mock('@/platform/video/video', () => jest.requireActual('@/platform/video/testVideoPlayer'))

const makeSources = (count: number, changes: Partial<ClipSource> = {}): ClipSource[] =>
  Array.from({ length: count }, (_, page) => ({
    id: 100 + page,
    uri: `/clip-${page}.mp4`,
    positionMillis: 0,
    posterUrl: '',
    ...changes,
  }))

const onFault = jest.fn()

function openReel(sources = makeSources(6), page = 0) {
  const reel = createReel(sources, page, { current: { onFault } })
  reel.open()
  return {
    ...reel,
    getStatus: () => reel.getClip()?.get().status,
    arriveAt: (to: number) => reel.move({ current: to, nearest: to }),
  }
}

/** Emits the events of a player that has loaded its clip and has reached `positionMillis`. */
function playOn(uri: string, positionMillis: number) {
  const player = findPlayer(uri)
  player.positionMillis = positionMillis
  player.emit('ready')
  player.emit('frame')
  player.emit('time', positionMillis)
  return player
}

const pass = (ms: number) => jest.advanceTimersByTime(ms)

beforeEach(() => {
  jest.useFakeTimers()
  testPlayers.length = 0
  onFault.mockClear()
})

test('plays only the visible clip, and loads its neighbours once it has buffered enough', () => {
  const { arriveAt } = openReel()
  expect(testPlayers.flatMap(({ loads }) => loads)).toEqual([['/clip-0.mp4', 0]])
  playOn('/clip-0.mp4', 200)
  findPlayer('/clip-1.mp4').emit('ready')
  expect(getPlayingClips()).toEqual(['/clip-0.mp4'])
  arriveAt(1)
  expect(getPlayingClips()).toEqual(['/clip-1.mp4'])
  expect(findPlayer('/clip-0.mp4').positionMillis).toBe(0)
})

test('pauses under another screen, and resumes only when the viewer asks', () => {
  const { arriveAt, setCovered, getClip } = openReel()
  playOn('/clip-0.mp4', 200)
  findPlayer('/clip-1.mp4').emit('ready')
  setCovered(true)
  findPlayer('/clip-0.mp4').emit('ready')
  // A swipe that began before the other screen opened can end after it has opened.
  arriveAt(1)
  expect(getPlayingClips()).toEqual([])

  setCovered(false)
  findPlayer('/clip-1.mp4').emit('ready')
  expect(getPlayingClips()).toEqual([])
  getClip()?.press()
  expect(getPlayingClips()).toEqual(['/clip-1.mp4'])
})

test('restarts a looping clip that was paused at its end', () => {
  const reel = createReel(makeSources(1), 0, { current: { onFault } }, { isLooping: true })
  reel.open()
  const player = playOn('/clip-0.mp4', 12_000)
  reel.setCovered(true)
  expect(getPlayingClips()).toEqual([])

  reel.setCovered(false)
  reel.getClip()?.send({ type: 'play' })
  expect(getPlayingClips()).toEqual(['/clip-0.mp4'])
  expect(player.positionMillis).toBe(0)
})

test.each([
  { isCovered: false, playing: ['/clip-0.mp4'] },
  { isCovered: true, playing: [] },
])('plays an unlocked clip, unless another screen is on top: $isCovered', ({ isCovered, playing }) => {
  const { setCovered, setSources, getClip } = openReel(makeSources(1, { uri: '' }))
  setCovered(isCovered)
  getClip()?.send({ type: 'play' })
  setSources(makeSources(1), 0)
  playOn('/clip-0.mp4', 0)
  expect(getPlayingClips()).toEqual(playing)
})

describe('a prepared clip', () => {
  const start = { uri: '/clip-2.mp4', positionMillis: 4000 }

  test.each([
    { title: 'plays without another load', prepared: start, loads: 1 },
    { title: 'is reloaded at another position', prepared: { ...start, positionMillis: 1000 }, loads: 2 },
    { title: 'is replaced by another clip', prepared: { ...start, uri: '/clip-1.mp4' }, loads: 2 },
  ])('$title', ({ prepared, loads }) => {
    const release = prepareClip(prepared)
    findPlayer(prepared.uri).emit('ready')
    release()
    openReel(makeSources(6, { positionMillis: 4000 }), 2)
    expect(getPlayingClips()).toEqual([start.uri])
    const player = findPlayer(start.uri)
    expect(player.loads).toHaveLength(loads)
    expect(player.loads.at(-1)).toEqual([start.uri, 4000])
    pass(5000)
    expect(player.isReleased).toBe(false)
    expect(testPlayers).toHaveLength(3)
  })

  test('keeps playing when the viewer resumes it with the buttons of headphones', () => {
    prepareClip(start)
    openReel(makeSources(6, { positionMillis: 4000 }), 2)
    const player = findPlayer(start.uri)
    player.emit('ready')
    player.emit('systemToggle', false)
    const pause = jest.spyOn(player, 'pause')
    player.emit('systemToggle', true)
    expect(player.isPlaying).toBe(true)
    expect(pause).not.toHaveBeenCalled()
  })

  test('is not used by a reel that already has players', () => {
    const { setSources } = openReel()
    prepareClip(start)()
    setSources([], 0)
    setSources(makeSources(6, { positionMillis: 4000 }), 2)
    expect(getPlayingClips()).toEqual(['/clip-2.mp4'])
    pass(1500)
    expect(testPlayers.map(({ isReleased }) => isReleased)).toEqual([false, false, false, true])
  })

  test('loads once for two screens in a row, and is released after the second', () => {
    const releaseFirst = prepareClip(start)
    releaseFirst()
    const releaseSecond = prepareClip(start)
    pass(1500)
    expect(testPlayers.map(({ isReleased }) => isReleased)).toEqual([false])
    releaseSecond()
    pass(1500)
    expect(testPlayers.map(({ isReleased }) => isReleased)).toEqual([true])
  })
})

describe('a stream', () => {
  test('that fails twice resumes at its last position', () => {
    openReel()
    const player = playOn('/clip-0.mp4', 5000)
    player.emit('error', 'lost')
    pass(0)
    player.emit('error', 'lost')
    pass(1000)
    expect(player.loads.map(([, positionMillis]) => positionMillis)).toEqual([0, 5000, 5000])
    player.emit('ready')
    expect(player.isPlaying).toBe(true)
  })

  test('without data shows an error after a while, and still plays when it arrives', () => {
    const { getStatus } = openReel()
    pass(19_000)
    expect(getStatus()).toBe('loading')
    pass(2000)
    expect(getStatus()).toBe('failing')
    playOn('/clip-0.mp4', 200)
    expect(getStatus()).toBe('ready')
    expect(getPlayingClips()).toEqual(['/clip-0.mp4'])
  })

  test('that always fails is retried less and less often, until the reel is released', () => {
    const { getStatus, getClip, release } = openReel()
    const player = findPlayer('/clip-0.mp4')
    const load = player.load.bind(player)
    player.load = (...clip) => {
      load(...clip)
      setTimeout(() => player.emit('error', 'gone'))
    }
    player.emit('error', 'gone')
    pass(60_000)
    expect(player.loads.length).toBeLessThan(10)

    function countNewLoads(cause: () => unknown) {
      const { length } = player.loads
      cause()
      return player.loads.length - length
    }
    expect(countNewLoads(() => window.dispatchEvent(new Event('online')))).toBe(1)
    pass(60_000)
    expect(getStatus()).toBe('failing')
    expect(countNewLoads(() => getClip()?.press())).toBe(1)
    expect(getStatus()).toBe('loading')
    pass(60_000)
    release()
    expect(countNewLoads(() => pass(60_000))).toBe(0)
  })
})

test('reports a player that throws, and plays the next clip', () => {
  const { arriveAt } = openReel()
  const player = playOn('/clip-0.mp4', 200)
  findPlayer('/clip-1.mp4').emit('ready')
  const error = new Error('released')
  player.pause = () => {
    throw error
  }
  arriveAt(1)
  expect(findPlayer('/clip-1.mp4').isPlaying).toBe(true)
  expect(onFault).toHaveBeenCalledWith(expect.anything(), 'reset', error)
})

test('keeps the position when switching between portrait and landscape, and loads the other clips later', () => {
  const wideSources = makeSources(6).map((source) => ({
    ...source,
    uri: `/wide-${source.id}.mp4`,
    isWide: true,
  }))
  const { setSources, getClip } = openReel()
  const player = playOn('/clip-0.mp4', 4000)
  player.positionMillis = 4200
  setSources(wideSources, 0)
  expect(player.loads.at(-1)).toEqual(['/wide-100.mp4', 4200])
  player.emit('time', 0)
  expect(testPlayers.map(({ uri }) => uri)).not.toContain('/wide-101.mp4')

  playOn('/wide-100.mp4', 4300)
  expect(testPlayers.map(({ uri }) => uri)).toContain('/wide-101.mp4')
  expect(getPlayingClips()).toEqual(['/wide-100.mp4'])

  getClip()?.press()
  setSources(makeSources(6), 0)
  expect(player.loads.at(-1)).toEqual(['/clip-0.mp4', 4300])
  player.emit('ready')
  expect(getPlayingClips()).toEqual([])
})

test('starts a clip at another position only in the jump that asks for it', () => {
  const { openAt, arriveAt } = openReel()
  const failToJump = () => {}
  openAt(4, 5000, failToJump)
  arriveAt(4)
  expect(findPlayer('/clip-4.mp4').loads.at(-1)).toEqual(['/clip-4.mp4', 0])
  arriveAt(0)
  openAt(4, 5000, arriveAt)
  expect(findPlayer('/clip-4.mp4').loads.at(-1)).toEqual(['/clip-4.mp4', 5000])
})

test('seeks before the player has reported a position, but not before the clip has loaded', () => {
  const { getClip } = openReel()
  const player = findPlayer('/clip-0.mp4')
  getClip()?.seek(0.5)
  expect(player.loads).toEqual([['/clip-0.mp4', 0]])
  player.emit('ready')
  getClip()?.seek(0.5)
  expect(player.positionMillis).toBe(6000)
})
