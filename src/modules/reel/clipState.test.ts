import { type ClipEvent, type ClipState, changeClip, isOver, shouldPlay } from './clipState'

const clip: ClipState = { place: 'away', status: 'none', isHeld: false }
const playing: ClipEvent[] = ['in view', 'load', 'ready']

test.each<[title: string, events: ClipEvent[], outcome: 'plays' | 'waits' | 'is over']>([
  ['in view and ready', playing, 'plays'],
  ['ready before it comes into view', ['load', 'ready', 'arriving', 'leaving', 'in view'], 'plays'],
  ['ready next to the one in view', ['load', 'ready'], 'waits'],
  ['tapped while it arrives', ['load', 'ready', 'arriving', 'release'], 'waits'],
  ['under a finger', [...playing, 'leaving'], 'plays'],
  ['left', [...playing, 'leaving', 'away'], 'waits'],
  ['left, and tapped on its way out', [...playing, 'leaving', 'away', 'release'], 'waits'],
  ['paused', [...playing, 'hold'], 'waits'],
  ['paused before it is ready', ['in view', 'load', 'hold', 'ready'], 'waits'],
  ['paused during a standstill that ends', [...playing, 'stall', 'hold', 'ready'], 'waits'],
  ['paused, and lost and loaded again', [...playing, 'hold', 'load', 'ready'], 'waits'],
  ['paused and played', [...playing, 'hold', 'release'], 'plays'],
  ['paused, left and seen again', [...playing, 'hold', 'leaving', 'away', 'in view'], 'plays'],
  ['at a standstill', [...playing, 'stall'], 'plays'],
  ['failing', [...playing, 'fail'], 'waits'],
  ['back after failing', [...playing, 'fail', 'load', 'ready'], 'plays'],
  ['locked', ['in view', 'release'], 'waits'],
  ['ready with the clip that the player had before', ['in view', 'ready'], 'waits'],
  ['ended', [...playing, 'end'], 'is over'],
  ['ended under a finger', [...playing, 'leaving', 'end'], 'waits'],
  ['ended under a finger that lets go', [...playing, 'leaving', 'end', 'in view'], 'is over'],
  ['ended under a tap', [...playing, 'leaving', 'end', 'release', 'in view'], 'is over'],
  ['ended under a swipe to another page', [...playing, 'leaving', 'end', 'away', 'in view'], 'plays'],
  ['ended and played again', [...playing, 'end', 'release'], 'plays'],
  ['ended and moved back on the slider', [...playing, 'end', 'seek'], 'waits'],
])('%s: %s', (_, events, outcome) => {
  const state = events.reduce(changeClip, clip)
  expect(isOver(state) ? 'is over' : shouldPlay(state) ? 'plays' : 'waits').toBe(outcome)
})
