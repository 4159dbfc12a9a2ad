import { type ClipEvent, type ClipState, changeClip, isOver, newClip, shouldPlay } from './clipState'

const durationMillis = 12_000
const source = { id: 1, uri: '/clip-1.mp4', positionMillis: 0, posterUrl: '' }

const events = {
  hidden: { type: 'visibility', visibility: 'hidden' },
  arriving: { type: 'visibility', visibility: 'arriving' },
  visible: { type: 'visibility', visibility: 'visible' },
  leaving: { type: 'visibility', visibility: 'leaving' },
  covered: { type: 'covered', isCovered: true },
  uncovered: { type: 'covered', isCovered: false },
  load: { type: 'load' },
  retry: { type: 'retry' },
  ready: { type: 'ready', durationMillis },
  stall: { type: 'stall' },
  time: { type: 'time', positionMillis: 5000, durationMillis, hasReserve: true },
  end: { type: 'end', durationMillis },
  error: { type: 'error', message: 'lost' },
  timeout: { type: 'loading timeout' },
  pause: { type: 'pause' },
  play: { type: 'play' },
  tap: { type: 'press', isPlaying: true },
  seek: { type: 'seek', positionMillis: 5000, durationMillis },
  startAtEnd: { type: 'start at', positionMillis: durationMillis },
  leaveApp: { type: 'away', isAway: true },
  returnToApp: { type: 'away', isAway: false },
  playInPictureInPicture: { type: 'playing', isPlaying: true },
  headphones: { type: 'outside', isPlaying: true },
} satisfies Record<string, ClipEvent>

type EventName = keyof typeof events

/** The state after all events, and the commands of the last one. */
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

const playing: EventName[] = ['visible', 'load', 'ready']

test.each<[title: string, events: EventName[], outcome: 'plays' | 'waits' | 'is over']>([
  ['visible and ready', playing, 'plays'],
  ['ready before it becomes visible', ['load', 'ready', 'arriving', 'leaving', 'visible'], 'plays'],
  ['ready on a hidden page', ['load', 'ready'], 'waits'],
  ['played while its page arrives', ['load', 'ready', 'arriving', 'play'], 'waits'],
  ['being swiped', [...playing, 'leaving'], 'plays'],
  ['swiped away', [...playing, 'leaving', 'hidden'], 'waits'],
  ['swiped away, then played', [...playing, 'leaving', 'hidden', 'play'], 'waits'],
  ['paused', [...playing, 'pause'], 'waits'],
  ['paused before it is ready', ['visible', 'load', 'pause', 'ready'], 'waits'],
  ['paused while it is stalled', [...playing, 'stall', 'pause', 'ready'], 'waits'],
  ['paused, then reloaded after an error', [...playing, 'pause', 'error', 'ready'], 'waits'],
  ['paused and resumed', [...playing, 'pause', 'play'], 'plays'],
  ['paused, swiped away and visible again', [...playing, 'pause', 'leaving', 'hidden', 'visible'], 'plays'],
  ['stalled', [...playing, 'stall'], 'plays'],
  ['failing', [...playing, 'error', 'error', 'error'], 'waits'],
  ['ready again after failing', [...playing, 'error', 'error', 'error', 'ready'], 'plays'],
  ['without a stream', ['visible', 'play'], 'waits'],
  ['without a stream, while the player still has another clip', ['visible', 'ready'], 'waits'],
  ['ended', [...playing, 'end'], 'is over'],
  ['ended while being swiped', [...playing, 'leaving', 'end'], 'waits'],
  ['ended while being swiped, then visible again', [...playing, 'leaving', 'end', 'visible'], 'is over'],
  ['ended while being swiped, then played', [...playing, 'leaving', 'end', 'play', 'visible'], 'is over'],
  ['ended, swiped away and visible again', [...playing, 'leaving', 'end', 'hidden', 'visible'], 'plays'],
  ['ended and played again', [...playing, 'end', 'play'], 'plays'],
  ['ended and moved back on the slider', [...playing, 'end', 'seek'], 'waits'],
  ['covered by another screen', [...playing, 'covered', 'play'], 'waits'],
  ['no longer covered', [...playing, 'covered', 'uncovered'], 'waits'],
  ['visible under another screen', ['load', 'ready', 'covered', 'visible', 'uncovered'], 'waits'],
  ['resumed at its very end', ['load', 'startAtEnd', 'ready', 'visible'], 'is over'],
  ['ended in the background', [...playing, 'leaveApp', 'end'], 'plays'],
  ['ended in the background, and back', [...playing, 'leaveApp', 'end', 'returnToApp'], 'is over'],
  [
    'ended and played again in picture-in-picture, and back',
    [...playing, 'leaveApp', 'end', 'playInPictureInPicture', 'returnToApp'],
    'plays',
  ],
])('a clip that is %s: %s', (_, names, outcome) => {
  const { clip } = send(names)
  expect(isOver(clip) ? 'is over' : shouldPlay(clip) ? 'plays' : 'waits').toBe(outcome)
})

test.each<[title: string, events: EventName[], commands: string[]]>([
  [
    'starts when it becomes visible',
    ['load', 'ready', 'visible'],
    ['enter view', 'play', 'onEnter', 'onStart'],
  ],
  ['is rewound when it is swiped away', [...playing, 'hidden'], ['leave view', 'onLeave']],
  ['always sends a pause to the player', [...playing, 'pause', 'pause'], ['pause']],
  ['lets its neighbours load once it has a reserve', [...playing, 'time'], ['onServed']],
  ['lets its neighbours load while it fails', ['visible', 'load', 'timeout'], ['cancel', 'onServed']],
  ['reloads after an error', [...playing, 'error'], ['onFault', 'schedule', 'schedule', 'pause']],
  [
    'reloads immediately after a tap on the error',
    ['visible', 'load', 'timeout', 'tap'],
    ['schedule', 'cancel', 'load'],
  ],
  ['stops a hidden player that headphones have started', ['load', 'ready', 'headphones'], ['pause']],
])('a clip %s', (_, names, commands) => expect(send(names).commands).toEqual(commands))
