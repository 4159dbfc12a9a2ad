import { isLocked, type PlaylistEpisode } from '@/contract/records/playlist'
import type { UnlockResult } from '../unlock/unlockRemoteEpisode'

const MAX_ATTEMPTS = 3

/** An unlock of the current episode. */
export interface GateTask {
  cause: 'automatic' | 'press' | 'countdown'
  episodeId: number
  /** The price that the viewer saw. The service rejects the unlock if it has changed. */
  cost: number
  /**
   * "checking": if the stored balance is too small, the service is asked for the current one first. "waiting": the next
   * attempt starts after a delay.
   */
  step: 'checking' | 'ready' | 'running' | 'waiting'
}

export interface GateState {
  sheet: 'closed' | 'opening' | 'open'
  /** Incremented for each new sheet. Used as its key, so that the previous sheet's timers and animations stop. */
  sheetNumber: number
  task?: GateTask
  /** The countdown in the sheet. After a failed unlock it isn't retried until the next sheet. */
  countdown: 'running' | 'finished' | 'failed'
  /** The episode in the sheet. The sheet stays open if the viewer swipes to another locked episode. */
  offeredId?: number
  /** Failed attempts for this episode, except for presses of the button. */
  failures: number
  /** The last episode for which an automatic unlock was started. It isn't tried twice. */
  lastAutoUnlockId?: number
  /** Set when the sheet is first shown. From then on, only the viewer changes it. */
  isAutoUnlockChosen?: boolean
  /** The price from a rejected unlock. Used until the playlist contains a new price as well. */
  newPrice?: { episodeId: number; from: number; to: number }
}

export const closedGate: GateState = { sheet: 'closed', sheetNumber: 0, countdown: 'running', failures: 0 }

export interface GateInputs {
  /** The episode that the viewer sees. */
  episode: PlaylistEpisode
  /** Unlocked since the app was launched. The cached playlist may still show it as locked. */
  isUnlocked: boolean
  /** No other screen is on top of the player. */
  isPlayerInFront: boolean
  /** An unlock of any episode is running. */
  isUnlockRunning: boolean
  isAutoUnlockOn: boolean
  /** The initial state of the auto-unlock checkbox. */
  proposedChoice: boolean
  /** Without bonus coins, because automatic unlocks can't spend those. */
  coinsBalance: number
}

export function getOffer(
  { newPrice }: GateState,
  { episode, isUnlocked }: Pick<GateInputs, 'episode' | 'isUnlocked'>,
) {
  const isPriceNew = newPrice?.episodeId === episode.id
  // An episode that has become free in the meantime still has to be unlocked.
  const hasPrice = episode.cost > 0 || isPriceNew
  return {
    cost: isPriceNew && newPrice.from === episode.cost ? newPrice.to : episode.cost,
    isOffered: isLocked(episode) && hasPrice && episode.number > 1 && !isUnlocked,
  }
}

/** Applies one change that the inputs require. Call until it returns the same object. */
export function settleGate(state: GateState, facts: GateInputs): GateState {
  const { sheet, task, countdown } = state
  const { episode, isPlayerInFront, isUnlockRunning, isAutoUnlockOn, coinsBalance } = facts
  const { isOffered, cost } = getOffer(state, facts)
  if (!isPlayerInFront) return state

  if (task && task.step !== 'running') {
    const isWanted = isOffered && task.episodeId === episode.id
    if (!isWanted) return { ...state, task: undefined }
    return task.step === 'ready' ? { ...state, task: { ...task, step: 'running' } } : state
  }
  if (!isOffered) return sheet === 'closed' ? state : { ...state, sheet: 'closed' }
  if (sheet !== 'closed' && state.offeredId !== episode.id) {
    return { ...state, offeredId: episode.id, failures: 0 }
  }
  if (task || isUnlockRunning) return state

  const start = (cause: GateTask['cause']): GateState => ({
    ...state,
    task: { cause, episodeId: episode.id, cost, step: 'ready' },
  })
  if (sheet === 'open' && countdown === 'finished') return start('countdown')
  if (sheet !== 'closed') return state
  if (isAutoUnlockOn && state.lastAutoUnlockId !== episode.id && cost <= coinsBalance) {
    return { ...start('automatic'), lastAutoUnlockId: episode.id }
  }
  const isAutoUnlockChosen = state.isAutoUnlockChosen ?? facts.proposedChoice
  return {
    ...state,
    sheet: 'opening',
    sheetNumber: state.sheetNumber + 1,
    countdown: 'running',
    offeredId: episode.id,
    failures: 0,
    isAutoUnlockChosen,
  }
}

export type GateEvent =
  | { type: 'sheet opened' | 'countdown finished' }
  | { type: 'pressed'; episodeId: number; cost: number; isAffordable: boolean }
  /** The result of "checking" or "waiting". */
  | { type: 'ready' | 'cancelled' }
  | { type: 'responded'; outcome: UnlockResult; listedCost: number }
  | { type: 'choice'; isAutoUnlock: boolean }

/** Only requests without a response are retried. A response of the service is final. */
export function willRetry({ task, failures }: GateState, outcome: UnlockResult) {
  const isRetryable =
    outcome.result === 'unlock-in-progress' || (outcome.result === 'failed' && outcome.hasNoResponse === true)
  return isRetryable && task?.cause !== 'press' && failures + 1 < MAX_ATTEMPTS
}

export function changeGate(state: GateState, event: GateEvent): GateState {
  const { sheet, task, countdown } = state
  switch (event.type) {
    case 'sheet opened':
      return sheet === 'opening' ? { ...state, sheet: 'open' } : state
    case 'countdown finished':
      return countdown === 'running' ? { ...state, countdown: 'finished' } : state
    case 'pressed': {
      if (task || sheet === 'closed') return state
      const { episodeId, cost, isAffordable } = event
      return {
        ...state,
        task: { cause: 'press', episodeId, cost, step: isAffordable ? 'ready' : 'checking' },
      }
    }
    case 'ready':
      return task ? { ...state, task: { ...task, step: 'ready' } } : state
    case 'cancelled':
      return { ...state, task: undefined }
    case 'responded':
      return task ? closeTask(state, task, event) : state
    case 'choice':
      return { ...state, isAutoUnlockChosen: event.isAutoUnlock }
  }
}

function closeTask(
  state: GateState,
  task: GateTask,
  { outcome, listedCost }: Extract<GateEvent, { type: 'responded' }>,
): GateState {
  const { result } = outcome
  if (result === 'success') return { ...state, task: undefined }

  const failures = task.cause === 'press' ? state.failures : state.failures + 1
  if (willRetry(state, outcome)) return { ...state, failures, task: { ...task, step: 'waiting' } }

  const next: GateState = { ...state, failures, task: undefined }
  if (result === 'failed' && outcome.updatedCost !== undefined) {
    next.newPrice = { episodeId: task.episodeId, from: listedCost, to: outcome.updatedCost }
  }
  // While the device clock is wrong, the countdown is hidden. It finishes again once the clock is right.
  if (task.cause === 'countdown') next.countdown = result === 'invalid-device-time' ? 'running' : 'failed'
  return next
}
