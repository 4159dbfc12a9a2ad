import { withTimeout } from '@/platform/network/timeout'
import { type RootState, startAppListening, store } from '@/state/store'
import { canInitializeAdjust, isAdjustConsentDecided, isConsentKnown } from './consentServiceRequirements'

/**
 * After the viewer has answered the banner, the consent service reports their choice for each category. Some reports
 * never arrive, so don't wait longer than this.
 */
const CATEGORIES_TIMEOUT_MS = 10_000

const until = (isTrue: (state: RootState) => boolean) =>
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
export const untilAdjustIsAllowed = () =>
  until((state) => isConsentKnown(state) && canInitializeAdjust(state))

/** Resolves when the viewer has answered the consent banner, or when no consent is needed. */
export async function untilConsentIsKnown() {
  await until(isConsentKnown)
  await withTimeout(CATEGORIES_TIMEOUT_MS, () => until(isAdjustConsentDecided)).catch(() => {
    // Ignore the timeout, because a missing choice counts as a refusal.
  })
}
