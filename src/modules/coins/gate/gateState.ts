import { isLocked, type PlaylistEpisode } from '@/contract/records/playlist'
import type { UnlockResult } from '../unlock/unlockRemoteEpisode'

const MAX_ATTEMPTS = 3

/** A pending or running unlock of the current episode. */
export interface GateTask {
  cause: 'automatic' | 'press' | 'countdown'
  episodeId: number
  /** The price that the viewer saw. The service rejects the unlock if the price has changed. */
  cost: number
  step:
    | 'ready'
    | 'running'
    /** The stored balance is too small, so the app first asks the service for the current one. */
    | 'checking'
    /** The previous attempt has failed, and the next one starts after a delay. */
    | 'waiting'
}

export interface GateState {
  sheet: 'closed' | 'opening' | 'open'
  /**
   * Incremented each time the sheet opens. Used as the sheet's React key, so that the timers and animations of the
   * previous sheet stop.
   */
  sheetNumber: number
  task?: GateTask
  countdown:
    | 'running'
    | 'finished'
    /** The unlock after the countdown has failed. It isn't repeated until the sheet opens again. */
    | 'failed'
  /**
   * Id of the episode that the sheet offers. It changes if the viewer swipes to another locked episode while the sheet
   * is open.
   */
  offeredId?: number
  /** Number of times that auto-unlock or the countdown has failed to unlock this episode. */
  failures: number
  /** Id of the last episode for which an automatic unlock was started. The same episode doesn't get a second one. */
  lastAutoUnlockId?: number
  /** State of the auto-unlock checkbox. Set when the sheet first opens. From then on, only the viewer changes it. */
  isAutoUnlockChosen?: boolean
  /**
   * The new price, if the service has rejected an unlock because the price had changed. Used until the playlist
   * contains a new price as well.
   */
  newPrice?: { episodeId: number; from: number; to: number }
}

export const closedGate: GateState = { sheet: 'closed', sheetNumber: 0, countdown: 'running', failures: 0 }

export interface GateInputs {
  /** The episode that the viewer sees. */
  episode: PlaylistEpisode
  /**
   * True if the episode was unlocked since the app was launched. The cached playlist may still contain it as locked.
   */
  isUnlocked: boolean
  /** False while another screen is on top of the player. */
  isPlayerInFront: boolean
  /** True while any episode is being unlocked. */
  isUnlockRunning: boolean
  isAutoUnlockOn: boolean
  /** Initial state of the auto-unlock checkbox. */
  proposedChoice: boolean
  /** The balance without bonus coins, because automatic unlocks can't spend those. */
  coinsBalance: number
}

export function getOffer(
  { newPrice }: GateState,
  { episode, isUnlocked }: Pick<GateInputs, 'episode' | 'isUnlocked'>,
) {
  const isPriceNew = newPrice?.episodeId === episode.id
  // If the new price is 0, the episode is free but still has to be unlocked.
  const hasPrice = episode.cost > 0 || isPriceNew
  return {
    cost: isPriceNew && newPrice.from === episode.cost ? newPrice.to : episode.cost,
    isOffered: isLocked(episode) && hasPrice && episode.number > 1 && !isUnlocked,
  }
}

/** Adapts the state to the inputs, one change at a time. Call it again until it returns the same object. */
export function settleGate(state: GateState, inputs: GateInputs): GateState {
  const { sheet, task, countdown } = state
  const { episode, isPlayerInFront, isUnlockRunning, isAutoUnlockOn, coinsBalance } = inputs
  const { isOffered, cost } = getOffer(state, inputs)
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
  const isAutoUnlockChosen = state.isAutoUnlockChosen ?? inputs.proposedChoice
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
  /** Sent when the step "checking" or "waiting" of a task has ended. */
  | { type: 'ready' | 'cancelled' }
  | { type: 'responded'; outcome: UnlockResult; listedCost: number; willRetry: boolean }
  | { type: 'choice'; isAutoUnlock: boolean }

/**
 * An unlock is only retried if the service hasn't responded, or if another unlock was running. Any other response is
 * final.
 */
export function isRetryDue({ task, failures }: GateState, outcome: UnlockResult) {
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
  { outcome, listedCost, willRetry }: Extract<GateEvent, { type: 'responded' }>,
): GateState {
  const { result } = outcome
  if (result === 'success') return { ...state, task: undefined }

  const failures = task.cause === 'press' ? state.failures : state.failures + 1
  if (willRetry) return { ...state, failures, task: { ...task, step: 'waiting' } }

  const next: GateState = { ...state, failures, task: undefined }
  if (result === 'failed' && outcome.updatedCost !== undefined) {
    next.newPrice = { episodeId: task.episodeId, from: listedCost, to: outcome.updatedCost }
  }
  // If the device clock was wrong, reset the countdown to "running". It can then finish again after the viewer has
  // corrected the clock.
  if (task.cause === 'countdown') next.countdown = result === 'invalid-device-time' ? 'running' : 'failed'
  return next
}
