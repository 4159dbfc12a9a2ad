import { wait } from '@/platform/wait'
import { OneTrustConsentStatus } from '@/state/slices/oneTrustSlice'
import { startAppListening, store } from '@/state/store'
import { ADJUST_REQUIRED_CATEGORY, isConsentKnown } from './consentServiceRequirements'

/** The consent service tells the single choices a little after the answer. */
const CHOICES_DELAY_MS = 1000

/** For who may only begin once the viewer has answered, or nobody needs to ask them. */
export async function untilConsentIsKnown() {
  if (!isConsentKnown(store.getState())) {
    await new Promise<void>((resolve) => {
      startAppListening({
        predicate: (_, state) => isConsentKnown(state),
        effect: (_, { unsubscribe }) => {
          unsubscribe()
          resolve()
        },
      })
    })
  }
  const { isOneTrustEnabled, preferences } = store.getState().oneTrust
  const isChosen = preferences[ADJUST_REQUIRED_CATEGORY] !== OneTrustConsentStatus.NOT_YET_GATHERED
  if (isOneTrustEnabled && !isChosen) await wait(CHOICES_DELAY_MS)
}
