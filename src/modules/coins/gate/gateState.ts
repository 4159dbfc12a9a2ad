import { isLocked, type PlaylistEpisode } from '@/contract/records/playlist'
import type { UnlockResult } from '../unlock/unlockRemoteEpisode'

const MAX_ATTEMPTS = 3

/** The way of the episode in view from locked to open. */
export interface GateTask {
  cause: 'automatic' | 'press' | 'countdown'
  episodeId: number
  /** What the viewer has seen: no other price is paid. */
  cost: number
  /** It may first ask whether the viewer is really too poor, and rests between two attempts. */
  step: 'asks' | 'starts' | 'runs' | 'rests'
}

export interface GateState {
  sheet: 'away' | 'arriving' | 'open'
  /** Counts the sheets: each is one of its own, and ends what the one before still has going. */
  sheetNumber: number
  task?: GateTask
  /** The sheet's, until the next one comes. Refused, it isn't tried again while the sheet is shown. */
  countdown: 'runs' | 'over' | 'refused'
  /** For which the sheet is shown: one that comes into view meanwhile takes over. */
  offeredId?: number
  /** Failed attempts since it is offered; presses don't count. */
  failures: number
  /** Of the episodes unlocked by themselves the last: it isn't tried twice. */
  triedId?: number
  /** Once the gate has been shown, only the viewer changes it. */
  isAutoUnlockChosen?: boolean
  /** The service's last word, which holds until the playlist brings another price. */
  newPrice?: { episodeId: number; from: number; to: number }
}

export const closedGate: GateState = { sheet: 'away', sheetNumber: 0, countdown: 'runs', failures: 0 }

/** What the gate goes by. */
export interface GateFacts {
  /** The one in view. */
  episode: PlaylistEpisode
  /** In this run, though the playlist may not know yet. */
  isUnlocked: boolean
  /** No other screen covers the player. */
  isPlayerInFront: boolean
  /** Any episode's. */
  isUnlockRunning: boolean
  isAutoUnlockOn: boolean
  /** The choice that the gate shows at first. */
  proposedChoice: boolean
  /** Without the bonus, which only a press spends. */
  coinsBalance: number
}

export function readOffer(
  { newPrice }: GateState,
  { episode, isUnlocked }: Pick<GateFacts, 'episode' | 'isUnlocked'>,
) {
  const isPriceNew = newPrice?.episodeId === episode.id
  // An episode that has become free meanwhile still has to be unlocked.
  const hasPrice = episode.cost > 0 || isPriceNew
  return {
    cost: isPriceNew && newPrice.from === episode.cost ? newPrice.to : episode.cost,
    isOffered: isLocked(episode) && hasPrice && episode.number > 1 && !isUnlocked,
  }
}

/** One step towards what the facts ask for; the same object when nothing is due. */
export function settleGate(state: GateState, facts: GateFacts): GateState {
  const { sheet, task, countdown } = state
  const { episode, isPlayerInFront, isUnlockRunning, isAutoUnlockOn, coinsBalance } = facts
  const { isOffered, cost } = readOffer(state, facts)
  if (!isPlayerInFront) return state

  if (task && task.step !== 'runs') {
    const isWanted = isOffered && task.episodeId === episode.id
    if (!isWanted) return { ...state, task: undefined }
    return task.step === 'starts' ? { ...state, task: { ...task, step: 'runs' } } : state
  }
  if (!isOffered) return sheet === 'away' ? state : { ...state, sheet: 'away' }
  if (sheet !== 'away' && state.offeredId !== episode.id) {
    return { ...state, offeredId: episode.id, failures: 0 }
  }
  if (task || isUnlockRunning) return state

  const start = (cause: GateTask['cause']): GateState => ({
    ...state,
    task: { cause, episodeId: episode.id, cost, step: 'starts' },
  })
  if (sheet === 'open' && countdown === 'over') return start('countdown')
  if (sheet !== 'away') return state
  if (isAutoUnlockOn && state.triedId !== episode.id && cost <= coinsBalance) {
    return { ...start('automatic'), triedId: episode.id }
  }
  const isAutoUnlockChosen = state.isAutoUnlockChosen ?? facts.proposedChoice
  return {
    ...state,
    sheet: 'arriving',
    sheetNumber: state.sheetNumber + 1,
    countdown: 'runs',
    offeredId: episode.id,
    failures: 0,
    isAutoUnlockChosen,
  }
}

export type GateEvent =
  | { type: 'sheet opened' | 'countdown over' }
  | { type: 'pressed'; episodeId: number; cost: number; isAffordable: boolean }
  /** The task has asked, or rested. */
  | { type: 'ready' | 'given up' }
  | { type: 'answered'; answer: UnlockResult; listedCost: number }
  | { type: 'chosen'; isAutoUnlock: boolean }

/** While answers get lost. Whatever the service answers is final. */
export function willTryAgain({ task, failures }: GateState, answer: UnlockResult) {
  const isUndecided =
    answer.result === 'unlock-in-progress' || (answer.result === 'failed' && answer.isAnswerLost === true)
  return isUndecided && task?.cause !== 'press' && failures + 1 < MAX_ATTEMPTS
}

export function moveGate(state: GateState, event: GateEvent): GateState {
  const { sheet, task, countdown } = state
  switch (event.type) {
    case 'sheet opened':
      return sheet === 'arriving' ? { ...state, sheet: 'open' } : state
    case 'countdown over':
      return countdown === 'runs' ? { ...state, countdown: 'over' } : state
    case 'pressed': {
      if (task || sheet === 'away') return state
      const { episodeId, cost, isAffordable } = event
      return { ...state, task: { cause: 'press', episodeId, cost, step: isAffordable ? 'starts' : 'asks' } }
    }
    case 'ready':
      return task ? { ...state, task: { ...task, step: 'starts' } } : state
    case 'given up':
      return { ...state, task: undefined }
    case 'answered':
      return task ? closeTask(state, task, event) : state
    case 'chosen':
      return { ...state, isAutoUnlockChosen: event.isAutoUnlock }
  }
}

function closeTask(
  state: GateState,
  task: GateTask,
  { answer, listedCost }: Extract<GateEvent, { type: 'answered' }>,
): GateState {
  const { result } = answer
  if (result === 'success') return { ...state, task: undefined }

  const failures = task.cause === 'press' ? state.failures : state.failures + 1
  if (willTryAgain(state, answer)) return { ...state, failures, task: { ...task, step: 'rests' } }

  const next: GateState = { ...state, failures, task: undefined }
  if (result === 'failed' && answer.updatedCost !== undefined) {
    next.newPrice = { episodeId: task.episodeId, from: listedCost, to: answer.updatedCost }
  }
  // With a wrong clock the countdown is hidden, and its end comes again once the clock is right.
  if (task.cause === 'countdown') next.countdown = result === 'invalid-device-time' ? 'runs' : 'refused'
  return next
}
