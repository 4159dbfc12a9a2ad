interface GateFacts {
  /** The gate's sheet is on screen. */
  isShown: boolean
  /** A locked episode with a price is in view. */
  isLocked: boolean
  /** Any episode's. */
  isUnlockRunning: boolean
  isAutoUnlockOn: boolean
  /** Of the episodes unlocked by themselves this one was the last: it isn't tried twice. */
  wasTried: boolean
  cost: number
  /** Without the bonus, which only a press spends. */
  coinsBalance: number
}

/** What the gate does next. */
export function decideGate(facts: GateFacts): 'stay' | 'show' | 'hide' | 'unlock' {
  if (!facts.isLocked) return facts.isShown ? 'hide' : 'stay'
  if (facts.isShown || facts.isUnlockRunning) return 'stay'
  return facts.isAutoUnlockOn && !facts.wasTried && facts.cost <= facts.coinsBalance ? 'unlock' : 'show'
}
