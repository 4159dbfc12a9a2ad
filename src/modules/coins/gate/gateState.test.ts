import type { PlaylistEpisode } from '@/contract/records/playlist'
import type { UnlockResult } from '../unlock/unlockRemoteEpisode'
import { closedGate, type GateEvent, type GateFacts, moveGate, settleGate } from './gateState'

const locked = (id: number, cost = 40) =>
  ({ id, number: id, cost, protectedStreamUrl: '' }) as PlaylistEpisode
const open = { ...locked(3), protectedStreamUrl: '/3.mp4' }

const asks: GateFacts = {
  episode: locked(4),
  isUnlocked: false,
  isPlayerInFront: true,
  isUnlockRunning: false,
  isAutoUnlockOn: false,
  proposedChoice: true,
  coinsBalance: 40,
}
const buys = { isAutoUnlockOn: true }

const slidIn: GateEvent = { type: 'sheet opened' }
const timeUp: GateEvent = { type: 'countdown over' }
const ready: GateEvent = { type: 'ready' }
const press = (isAffordable = true): GateEvent => ({ type: 'pressed', episodeId: 4, cost: 40, isAffordable })
const answer = (result: UnlockResult): GateEvent => ({ type: 'answered', answer: result, listedCost: 40 })
const lost = answer({ result: 'failed', isAnswerLost: true })
const refused = answer({ result: 'rejected' })
const opened = answer({ result: 'success' })

/** What the gate comes to after changes of the facts and events, in their order. */
function follow(steps: (Partial<GateFacts> | GateEvent)[]) {
  let facts = asks
  let state = closedGate
  for (const step of steps) {
    if ('type' in step) state = moveGate(state, step)
    else facts = { ...facts, ...step }
    for (let next = settleGate(state, facts); next !== state; next = settleGate(state, facts)) state = next
  }
  const { sheet, task } = state
  return task ? `${sheet}: ${task.cause} ${task.step}` : sheet
}

test.each<[string, Parameters<typeof follow>[0], string]>([
  ['asks those who have not chosen', [{}], 'arriving'],
  ['unlocks by itself for those who have', [buys], 'away: automatic runs'],
  ['asks when the coins alone are too few', [{ ...buys, coinsBalance: 39 }], 'arriving'],
  ['waits for another unlock', [{ isUnlockRunning: true }], 'away'],
  ['waits while the player is covered', [{ ...buys, isPlayerInFront: false }], 'away'],
  ['stays away from open episodes', [{ episode: open }], 'away'],
  ['stays away from what this run has unlocked', [{ isUnlocked: true }], 'away'],
  ['stays from one locked episode to the next', [{}, slidIn, { episode: locked(5) }], 'open'],
  ['gives way to an open episode', [{}, slidIn, { episode: open }], 'away'],

  ['rests when an answer is lost', [buys, lost], 'away: automatic rests'],
  ['tries again after the rest', [buys, lost, ready], 'away: automatic runs'],
  ['asks after the third lost answer', [buys, lost, ready, lost, ready, lost], 'arriving'],
  ['takes a refusal for an answer', [buys, refused], 'arriving'],
  ['forgets what rests once the viewer moves on', [buys, lost, { episode: open }, ready], 'away'],
  ['tries no episode twice by itself', [buys, lost, { episode: open }, { episode: locked(4) }], 'arriving'],

  ['unlocks for a press, once', [{}, press(), press(false)], 'arriving: press runs'],
  ['asks the service before it refuses', [{}, press(false)], 'arriving: press asks'],
  ['unlocks what turns out to be payable', [{}, press(false), ready], 'arriving: press runs'],
  ['leaves a second press to the viewer', [{}, slidIn, press(), lost], 'open'],
  ['ignores presses on its way out', [{}, slidIn, { isUnlocked: true }, press()], 'away'],

  ['ends the wait when it has slid in', [{}, timeUp], 'arriving'],
  ['ends the wait', [{}, timeUp, slidIn], 'open: countdown runs'],
  ['ends the wait after a press that failed', [{}, slidIn, press(), timeUp, refused], 'open: countdown runs'],
  ['ends no wait behind another screen', [{}, slidIn, { isPlayerInFront: false }, timeUp], 'open'],
  ['ends a refused wait once', [{}, slidIn, timeUp, refused, timeUp], 'open'],
  [
    'counts the failures of each episode by themselves',
    [{}, slidIn, timeUp, lost, ready, lost, { episode: locked(5) }, lost, ready, lost],
    'open: countdown rests',
  ],
  [
    'ends the wait again when the clock is right',
    [{}, slidIn, timeUp, answer({ result: 'invalid-device-time' }), timeUp],
    'open: countdown runs',
  ],
  [
    'begins each wait anew, whatever the last clock still tells',
    [
      {},
      slidIn,
      timeUp,
      { isUnlocked: true },
      opened,
      timeUp,
      { episode: locked(5), isUnlocked: false },
      slidIn,
    ],
    'open',
  ],
  [
    'ends the wait for an episode that was refused before',
    [{}, slidIn, timeUp, refused, { episode: open }, { episode: locked(4) }, slidIn, timeUp],
    'open: countdown runs',
  ],
])('%s', (_, steps, outcome) => expect(follow(steps)).toBe(outcome))
