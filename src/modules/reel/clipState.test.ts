import type { ClipEvent, ClipState } from './clip.types'
import { canOpenNext, canOthersLoad, changeClip, newClip, shouldPlay } from './clipState'

const durationMillis = 12_000
const source = { id: 1, uri: '/clip-1.mp4', positionMillis: 0, posterUrl: '' }

const events = {
  hidden: { type: 'visibility', visibility: 'hidden' },
  arriving: { type: 'visibility', visibility: 'arriving' },
  visible: { type: 'visibility', visibility: 'visible' },
  leaving: { type: 'visibility', visibility: 'leaving' },
  cover: { type: 'cover', isCovered: true },
  uncover: { type: 'cover', isCovered: false },
  openModal: { type: 'modal', isUnderModal: true },
  closeModal: { type: 'modal', isUnderModal: false },
  load: { type: 'load' },
  ready: { type: 'ready', durationMillis },
  stall: { type: 'stall' },
  time: { type: 'time', positionMillis: 5000, durationMillis, isBufferedAhead: true },
  end: { type: 'end', durationMillis },
  error: { type: 'error', message: 'lost' },
  timeout: { type: 'loading timeout' },
  pause: { type: 'pause' },
  play: { type: 'play' },
  tap: { type: 'press', isPlaying: true },
  seek: { type: 'seek', positionMillis: 5000 },
  seekToEnd: { type: 'seek', positionMillis: durationMillis },
  lock: { type: 'source', source: { ...source, uri: '' }, positionMillis: 0 },
  unlock: { type: 'source', source, positionMillis: 0 },
  leaveApp: { type: 'away', isAway: true },
  returnToApp: { type: 'away', isAway: false },
  playing: { type: 'playing', isPlaying: true },
  playWithHeadphones: { type: 'system toggle', isPlaying: true },
} satisfies Record<string, ClipEvent>

type EventName = keyof typeof events

/** Sends events to a new clip. Returns its state after them, and the commands that the last event caused. */
function send(names: EventName[]) {
  let clip: ClipState = { ...newClip, source }
  let commands: string[] = []
  for (const name of names) {
    const [next, ...more] = changeClip(clip, events[name])
    clip = next
    commands = more.map(({ type }) => type)
  }
  return { clip, commands }
}

const start: EventName[] = ['visible', 'ready']

test.each<[title: string, events: EventName[], outcome: 'plays' | 'waits' | 'has ended']>([
  ['is visible and ready', start, 'plays'],
  ['was ready before it became visible', ['load', 'ready', 'arriving', 'leaving', 'visible'], 'plays'],
  ['is ready on a hidden page', ['load', 'ready'], 'waits'],
  ['is played while its page arrives', ['load', 'ready', 'arriving', 'play'], 'waits'],
  ['is being swiped', [...start, 'leaving'], 'plays'],
  ['was swiped away', [...start, 'leaving', 'hidden'], 'waits'],
  ['was swiped away, then played', [...start, 'leaving', 'hidden', 'play'], 'waits'],
  ['is paused', [...start, 'pause'], 'waits'],
  ['was paused before it was ready', ['visible', 'pause', 'ready'], 'waits'],
  ['was paused while it was stalled', [...start, 'stall', 'pause', 'ready'], 'waits'],
  ['was paused, then reloaded after an error', [...start, 'pause', 'error', 'ready'], 'waits'],
  ['was paused and resumed', [...start, 'pause', 'play'], 'plays'],
  [
    'was paused, swiped away and is visible again',
    [...start, 'pause', 'leaving', 'hidden', 'visible'],
    'plays',
  ],
  ['is stalled', [...start, 'stall'], 'plays'],
  ['fails', [...start, 'error', 'error', 'error'], 'waits'],
  ['is ready again after failing', [...start, 'error', 'error', 'error', 'ready'], 'plays'],
  ['is locked, while the player still has another clip', ['lock', 'visible', 'ready'], 'waits'],
  ['was unlocked', ['lock', 'visible', 'unlock', 'ready'], 'plays'],
  ['has ended', [...start, 'end'], 'has ended'],
  ['ended while it was being swiped', [...start, 'leaving', 'end'], 'waits'],
  [
    'ended while it was being swiped, and is visible again',
    [...start, 'leaving', 'end', 'visible'],
    'has ended',
  ],
  [
    'ended while it was being swiped, then was played',
    [...start, 'leaving', 'end', 'play', 'visible'],
    'has ended',
  ],
  ['ended, was swiped away and is visible again', [...start, 'leaving', 'end', 'hidden', 'visible'], 'plays'],
  ['ended and was played again', [...start, 'end', 'play'], 'plays'],
  ['ended and was moved back on the slider', [...start, 'end', 'seek'], 'waits'],
  ['resumes at its very end', ['load', 'seekToEnd', 'ready', 'visible'], 'has ended'],
  ['is played under another screen', [...start, 'cover', 'play'], 'waits'],
  ['was under another screen', [...start, 'cover', 'uncover'], 'waits'],
  ['became visible under another screen', ['load', 'ready', 'cover', 'visible', 'uncover'], 'waits'],
  ['is under a modal', [...start, 'openModal'], 'waits'],
  ['became ready under a modal', ['visible', 'openModal', 'ready'], 'waits'],
  ['was under a modal', [...start, 'openModal', 'closeModal'], 'plays'],
  ['was paused before a modal opened', [...start, 'pause', 'openModal', 'closeModal'], 'waits'],
  [
    'was under a modal that led to another screen',
    [...start, 'openModal', 'cover', 'closeModal', 'uncover'],
    'waits',
  ],
  ['ended in the background', [...start, 'leaveApp', 'end'], 'waits'],
  [
    'ended in the background, and the viewer returns',
    [...start, 'leaveApp', 'end', 'returnToApp'],
    'has ended',
  ],
  [
    'was replayed in picture-in-picture, and the viewer returns',
    [...start, 'leaveApp', 'end', 'playing', 'returnToApp'],
    'plays',
  ],
])('a clip that %s: %s', (_, names, outcome) => {
  const { clip } = send(names)
  expect(canOpenNext(clip) ? 'has ended' : shouldPlay(clip) ? 'plays' : 'waits').toBe(outcome)
})

test.each<[title: string, events: EventName[], commands: string[]]>([
  [
    'starts when it becomes visible',
    ['load', 'ready', 'visible'],
    ['enter view', 'play', 'onEnter', 'onStart'],
  ],
  ['is rewound when it is swiped away', [...start, 'hidden'], ['leave view', 'onLeave']],
  ['always sends a pause to the player', [...start, 'pause', 'pause'], ['pause']],
  ['does not start under a modal once it has loaded', ['visible', 'openModal'], ['pause']],
  ['reloads after an error', [...start, 'error'], ['onFault', 'schedule', 'schedule', 'pause']],
  [
    'reloads immediately after a tap on the error',
    ['visible', 'timeout', 'tap'],
    ['schedule', 'cancel', 'load'],
  ],
  ['reports no seek while it is locked', ['lock', 'visible', 'seek'], []],
  ['pauses a hidden player that headphones have started', ['load', 'ready', 'playWithHeadphones'], ['pause']],
])('a clip %s', (_, names, commands) => expect(send(names).commands).toEqual(commands))

test.each<[title: string, events: EventName[], isNextFree: boolean]>([
  ['visible clip that has just started', start, false],
  ['visible clip with enough data', [...start, 'time'], true],
  ['failing clip', ['visible', 'timeout'], true],
  ['locked clip', ['lock', 'visible'], true],
  ['hidden clip that loads', ['load'], false],
  ['hidden clip that has loaded', ['load', 'ready'], true],
])('lets other clips load beside a %s: %s', (_, names, expected) => {
  expect(canOthersLoad(send(names).clip)).toBe(expected)
})
