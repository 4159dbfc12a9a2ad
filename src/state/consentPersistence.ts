import type { Store } from '@reduxjs/toolkit'
import { boolean, INVALID, object, oneOf, withDefault } from '@/contract/readers'
import { reportError } from './reportError'
import { type RootState, stateChangedInOtherTab } from './slices'
import { type ConsentPreferences, OneTrustConsentStatus } from './slices/oneTrustSlice'
import { localStorage, storageInstance } from './storage/localStorage'

type Consent = RootState['oneTrust']

const { GIVEN, DENIED, NOT_YET_GATHERED } = OneTrustConsentStatus
const status = withDefault(oneOf([GIVEN, DENIED, NOT_YET_GATHERED]), NOT_YET_GATHERED)
const flag = withDefault(boolean, false)

const readChoices = object<Omit<Consent, 'isInitialized'>>({
  isOneTrustEnabled: flag,
  preferences: object<ConsentPreferences>({
    necessary: status,
    performance: status,
    functional: status,
    targeting: status,
    socialMedia: status,
  }),
  showConsentBanner: flag,
  consentFlowCompleted: flag,
})

/** Returns the stored consent choices, or the current ones if none are stored. */
export function restoreConsent(current: Consent): Consent {
  const { isInitialized } = current
  try {
    const stored = readChoices(JSON.parse(localStorage.get('oneTrust') ?? '{}').oneTrust)
    return stored === INVALID ? current : { ...stored, isInitialized }
  } catch {
    return current
  }
}

/** Stores the consent choices for all viewers of this device, and loads the choices from other browser tabs. */
export function persistConsent(store: Store<RootState>) {
  /** The part of the state that was last written or loaded. */
  let stored = store.getState().oneTrust
  let reported: Consent | undefined

  function write(oneTrust: Consent) {
    try {
      storageInstance.set('oneTrust', JSON.stringify({ oneTrust: { ...oneTrust, isInitialized: undefined } }))
      stored = oneTrust
    } catch (error) {
      // The next action repeats the write, so don't report each failure.
      if (reported !== oneTrust) reportError({ name: 'StorePersistenceError', error })
      reported = oneTrust
    }
  }

  store.subscribe(() => {
    const { oneTrust } = store.getState()
    // Until `isInitialized` is true, the state can contain default values instead of the viewer's choices.
    if (oneTrust !== stored && oneTrust.isInitialized) write(oneTrust)
  })

  storageInstance.onChangeElsewhere?.((key) => {
    if (key !== 'oneTrust') return
    const state = store.getState()
    const loaded = restoreConsent(state.oneTrust)
    const { showConsentBanner, consentFlowCompleted } = state.oneTrust
    // This tab keeps its banner until the viewer has finished in the other tab, because they may close that one first.
    const oneTrust = loaded.consentFlowCompleted
      ? loaded
      : { ...loaded, showConsentBanner, consentFlowCompleted }
    // The reducers keep this object as it is, so the subscription above doesn't write it back.
    stored = oneTrust
    store.dispatch(stateChangedInOtherTab({ ...state, oneTrust }))
  })
}
