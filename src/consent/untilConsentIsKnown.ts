import { withTimeout } from '@/platform/network/timeout'
import { type RootState, startAppListening, store } from '@/state/store'
import { hasDecided, isConsentKnown, mayTrack } from './mayTrack'

/** Some choices never arrive from the consent service, so don't wait for them longer than this. */
const CHOICES_TIMEOUT_MS = 10_000

export const until = (isTrue: (state: RootState) => boolean) =>
  new Promise<void>((resolve) => {
    if (isTrue(store.getState())) return resolve()
    startAppListening({
      predicate: (_, state) => isTrue(state),
      effect: (_, { unsubscribe }) => {
        unsubscribe()
        resolve()
      },
    })
  })

/** Resolves when Adjust may track the viewer, and never if they refuse. */
export const untilAdjustIsAllowed = () => until((state) => mayTrack('adjust', state))

/**
 * Resolves when the viewer has decided whether Adjust may track them. If this choice is missing after the banner, resolves
 * 10 seconds later.
 */
export async function untilConsentIsKnown() {
  await until(isConsentKnown)
  await withTimeout(CHOICES_TIMEOUT_MS, () => until((state) => hasDecided('adjust', state))).catch(() => {
    // Ignore the timeout, because a missing choice counts as a refusal.
  })
}
