import type { UnlockCause } from '../unlock/unlockRemoteEpisode'

interface GateFacts {
  /** False while another screen is on top of the player. */
  isPlayerInFront: boolean
  /** True if the viewer sees an episode that they have to unlock. */
  isLocked: boolean
  /** True while the gate is shown. */
  isShown: boolean
  /** True if the series' countdown is over. */
  isFree: boolean
  /** True if the viewer has turned auto-unlock on, and it can pay for the episode. */
  mayAutoUnlock: boolean
  /** True while any episode is being unlocked. */
  isUnlockRunning: boolean
}

/**
 * Decides what unlocks the episode. The gate is shown while this is a press or a countdown. Returns undefined if there
 * is nothing to unlock now.
 */
export function chooseCause(facts: GateFacts): UnlockCause | undefined {
  const { isPlayerInFront, isLocked, isShown, isFree, mayAutoUnlock, isUnlockRunning } = facts
  // While the viewer can't see the player, the gate stays as it is, and nothing is unlocked.
  if (!isPlayerInFront) return isShown ? 'press' : undefined
  if (!isLocked) return undefined
  if (!isShown && mayAutoUnlock) return 'auto-unlock'
  if (!isShown && isUnlockRunning) return undefined
  return isFree ? 'countdown' : 'press'
}
