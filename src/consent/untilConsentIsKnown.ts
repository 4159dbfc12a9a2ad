import { wait } from '@/platform/network/wait'
import { type RootState, startAppListening, store } from '@/state/store'
import { hasDecided, isConsentKnown, mayTrack } from './mayTrack'

/**
 * The choice for Adjust can be missing because the consent service responds late, or doesn't know the category. Don't wait
 * longer than this.
 */
const CHOICE_TIMEOUT_MS = 20_000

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

/** Resolves when the viewer has decided whether Adjust may track them. A missing choice counts as a refusal. */
export async function untilConsentIsKnown() {
  await Promise.race([until((state) => hasDecided('adjust', state)), wait(CHOICE_TIMEOUT_MS)])
  // The banner can still be open.
  await until(isConsentKnown)
}
