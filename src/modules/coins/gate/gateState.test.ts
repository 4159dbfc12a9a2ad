import type { PlaylistEpisode } from '@/contract/records/playlist'
import type { UnlockResult } from '../unlock/unlockRemoteEpisode'
import { changeGate, closedGate, type GateEvent, type GateInputs, isRetryDue, settleGate } from './gateState'

const locked = (id: number, cost = 40) =>
  ({ id, number: id, cost, protectedStreamUrl: '' }) as PlaylistEpisode
const open = { ...locked(3), protectedStreamUrl: '/3.mp4' }

const lockedInputs: GateInputs = {
  episode: locked(4),
  isUnlocked: false,
  isPlayerInFront: true,
  isUnlockRunning: false,
  isAutoUnlockOn: false,
  proposedChoice: true,
  coinsBalance: 40,
}
const autoUnlock = { isAutoUnlockOn: true }

const sheetOpened: GateEvent = { type: 'sheet opened' }
const countdownFinished: GateEvent = { type: 'countdown finished' }
const ready: GateEvent = { type: 'ready' }
const press = (isAffordable = true): GateEvent => ({ type: 'pressed', episodeId: 4, cost: 40, isAffordable })
const noResponse: UnlockResult = { result: 'failed', hasNoResponse: true }
const rejected: UnlockResult = { result: 'rejected' }
const unlocked: UnlockResult = { result: 'success' }

/** Applies events, results and changed inputs in the given order, and returns a description of the resulting state. */
function follow(steps: (Partial<GateInputs> | GateEvent | UnlockResult)[]) {
  let inputs = lockedInputs
  let state = closedGate
  for (const step of steps) {
    if ('type' in step) state = changeGate(state, step)
    else if ('result' in step) {
      const willRetry = isRetryDue(state, step)
      state = changeGate(state, { type: 'responded', outcome: step, listedCost: 40, willRetry })
    } else inputs = { ...inputs, ...step }
    for (let next = settleGate(state, inputs); next !== state; next = settleGate(state, inputs)) state = next
  }
  const { sheet, task } = state
  return task ? `${sheet}: ${task.cause} ${task.step}` : sheet
}

test.each<[string, Parameters<typeof follow>[0], string]>([
  ['shows the sheet if auto-unlock is off', [{}], 'opening'],
  ['unlocks automatically if auto-unlock is on', [autoUnlock], 'closed: automatic running'],
  [
    'shows the sheet if the coins without the bonus are too few',
    [{ ...autoUnlock, coinsBalance: 39 }],
    'opening',
  ],
  ['waits until another unlock has finished', [{ isUnlockRunning: true }], 'closed'],
  [
    'waits while another screen is on top of the player',
    [{ ...autoUnlock, isPlayerInFront: false }],
    'closed',
  ],
  ['stays closed for an unlocked episode', [{ episode: open }], 'closed'],
  ['stays closed for an episode that was unlocked since the launch', [{ isUnlocked: true }], 'closed'],
  [
    'stays open if the viewer swipes to another locked episode',
    [{}, sheetOpened, { episode: locked(5) }],
    'open',
  ],
  ['closes for an unlocked episode', [{}, sheetOpened, { episode: open }], 'closed'],

  ['waits before a retry', [autoUnlock, noResponse], 'closed: automatic waiting'],
  ['retries after the delay', [autoUnlock, noResponse, ready], 'closed: automatic running'],
  [
    'shows the sheet after three attempts',
    [autoUnlock, noResponse, ready, noResponse, ready, noResponse],
    'opening',
  ],
  ['does not retry after a rejection', [autoUnlock, rejected], 'opening'],
  [
    'cancels the retry if the viewer swipes to another episode',
    [autoUnlock, noResponse, { episode: open }, ready],
    'closed',
  ],
  [
    'does not unlock the same episode automatically twice',
    [autoUnlock, noResponse, { episode: open }, { episode: locked(4) }],
    'opening',
  ],

  ['unlocks once if the button is pressed twice', [{}, press(), press(false)], 'opening: press running'],
  [
    'checks the current balance if the stored one is too small',
    [{}, press(false)],
    'opening: press checking',
  ],
  ['unlocks if the current balance is enough', [{}, press(false), ready], 'opening: press running'],
  ['does not retry after a press', [{}, sheetOpened, press(), noResponse], 'open'],
  ['ignores a press while the sheet closes', [{}, sheetOpened, { isUnlocked: true }, press()], 'closed'],

  ['does not unlock before the sheet has opened', [{}, countdownFinished], 'opening'],
  [
    'unlocks when the countdown has finished',
    [{}, countdownFinished, sheetOpened],
    'open: countdown running',
  ],
  [
    'unlocks after the countdown even if a press has failed',
    [{}, sheetOpened, press(), countdownFinished, rejected],
    'open: countdown running',
  ],
  [
    'does not unlock while another screen is on top',
    [{}, sheetOpened, { isPlayerInFront: false }, countdownFinished],
    'open',
  ],
  [
    'does not unlock again after a rejection',
    [{}, sheetOpened, countdownFinished, rejected, countdownFinished],
    'open',
  ],
  [
    'counts the failed attempts for each episode separately',
    [
      {},
      sheetOpened,
      countdownFinished,
      noResponse,
      ready,
      noResponse,
      { episode: locked(5) },
      noResponse,
      ready,
      noResponse,
    ],
    'open: countdown waiting',
  ],
  [
    'unlocks once the device clock is right',
    [{}, sheetOpened, countdownFinished, { result: 'invalid-device-time' }, countdownFinished],
    'open: countdown running',
  ],
  [
    'ignores the previous countdown in a new sheet',
    [
      {},
      sheetOpened,
      countdownFinished,
      { isUnlocked: true },
      unlocked,
      countdownFinished,
      { episode: locked(5), isUnlocked: false },
      sheetOpened,
    ],
    'open',
  ],
  [
    'unlocks in a new sheet after an earlier rejection',
    [
      {},
      sheetOpened,
      countdownFinished,
      rejected,
      { episode: open },
      { episode: locked(4) },
      sheetOpened,
      countdownFinished,
    ],
    'open: countdown running',
  ],
])('%s', (_, steps, outcome) => expect(follow(steps)).toBe(outcome))
