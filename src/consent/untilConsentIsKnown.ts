import { withTimeout } from '@/platform/network/timeout'
import { type RootState, startAppListening, store } from '@/state/store'
import { canInitializeAdjust, isConsentKnown, shouldTeardownBranch } from './consentServiceRequirements'

/** The single choices come a little after the answer. Where nobody asks for them, they never come. */
const LONGEST_WAIT_FOR_CHOICES = 10_000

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

/** Who refuses is waited for in vain. */
export const untilAdjustIsAllowed = () =>
  until((state) => isConsentKnown(state) && canInitializeAdjust(state))

const isChosen = (state: RootState) => canInitializeAdjust(state) || shouldTeardownBranch(state)

/** For who may only begin once the viewer has answered, or nobody needs to ask them. */
export async function untilConsentIsKnown() {
  await until(isConsentKnown)
  await withTimeout(LONGEST_WAIT_FOR_CHOICES, () => until(isChosen)).catch(() => {
    // What isn't chosen isn't allowed.
  })
}
