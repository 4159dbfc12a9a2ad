import { isAnyOf } from '@reduxjs/toolkit'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { api } from '@/client/serviceClient'
import {
  clearOneTrustData,
  getConsentStatusForCategory,
  initializeOneTrustSDK,
  shouldShowBanner,
} from '@/platform/services/consentSdk'
import { appConfigVariables, runtimeEnvVariables } from '@/state/configuration'
import { isIos } from '@/state/platformFacts'
import { markStoreAsInitialized } from '@/state/slices/coreSlice'
import {
  type ConsentCategory,
  type ConsentPreferences,
  initialize,
  markAsInitialized,
  ONE_TRUST_CATEGORY_IDS,
  resetConsent,
  setConsentFlowCompleted,
  setOneTrustEnabled,
  updatePreferences,
} from '@/state/slices/oneTrustSlice'
import { clearStore } from '@/state/slices/userSlice'
import { startAppListening, store } from '@/state/store'
import {
  type ConsentPhase,
  continueWithoutAnswer,
  isEverythingAllowed,
  type MissingAnswer,
  readChoice,
} from './consentLaunch'
import { registerConsentServiceListeners } from './consentServiceListeners'
import { consentCategories } from './consentStatus'
import { followConsentChanges } from './followConsentChanges'

/** Timeout for each response about the viewer's consent. The splash screen is shown until then. */
const MAX_LAUNCH_DELAY_MS = 5000

/** Undefined until the store has been restored. */
let phase: ConsentPhase | undefined
let previousPreferences: ConsentPreferences
let stopFollowing: (() => void) | undefined

/** The main service or a tester can enable the consent service on this device. */
async function readConsentFlag(): Promise<'enabled' | 'disabled' | 'failure'> {
  const { deviceId } = cachedDeviceInfo
  try {
    const response = await api.v1.featureFlags.getFeatureFlags.query({ query: { deviceId } })
    if (response.status !== 200) return 'failure'
    const isOn = response.body.featureFlags.featureOneTrust === true
    return isOn || store.getState().devMenu.featureOneTrustEnabled === true ? 'enabled' : 'disabled'
  } catch {
    return 'failure'
  }
}

function followChanges() {
  stopFollowing?.()
  stopFollowing = followConsentChanges((changes) => {
    // Ignore changes while the banner is shown: when the consent service starts, it reports a refusal for viewers who
    // haven't answered yet.
    if (!store.getState().oneTrust.showConsentBanner) store.dispatch(updatePreferences(changes))
  })
}

function continueLaunch(cause: MissingAnswer) {
  const current = store.getState().oneTrust.preferences
  const next = continueWithoutAnswer(cause, { previous: previousPreferences, current })
  const isConsentNeeded = !isEverythingAllowed(next.preferences)
  phase = next.phase
  stopFollowing?.()
  store.dispatch(setOneTrustEnabled(isConsentNeeded))
  store.dispatch(markAsInitialized({ preferences: next.preferences, shouldShowBanner: false }))
  store.dispatch(setConsentFlowCompleted(true))
  if (isConsentNeeded) followChanges()
}

const initializeOneTrustAsDisabled = () => continueLaunch('disabled')

/** Waits for the response, but continues the launch after a timeout. */
async function openAfterTimeout<T>(signal: AbortSignal, response: Promise<T>) {
  const timer = setTimeout(() => {
    if (!signal.aborted) continueLaunch('timeout')
  }, MAX_LAUNCH_DELAY_MS)
  try {
    return await response
  } finally {
    clearTimeout(timer)
  }
}

function startSDK() {
  const { appId, storageLocation } = appConfigVariables.oneTrust
  return initializeOneTrustSDK({
    storageLocation,
    appId: appId[runtimeEnvVariables.environment]?.[isIos ? 'ios' : 'android'] ?? '',
    language: store.getState().persistedLocalData.language,
  })
}

async function readAnswer() {
  const isBannerDue = await shouldShowBanner()
  const readCategory = async (category: ConsentCategory) => {
    const isConsented = await getConsentStatusForCategory(ONE_TRUST_CATEGORY_IDS[category])
    return [category, readChoice(isConsented, { previous: previousPreferences[category], isBannerDue })]
  }
  const preferences = await Promise.all(consentCategories.map(readCategory))
  return {
    preferences: Object.fromEntries(preferences) as ConsentPreferences,
    shouldShowBanner: isBannerDue,
  }
}

/** Must be called before `markStoreAsInitialized` is dispatched, because that action starts the consent service. */
export function registerConsentListeners() {
  startAppListening({
    matcher: isAnyOf(markStoreAsInitialized, clearStore),
    effect: async (_, { cancelActiveListeners, signal, getOriginalState }) => {
      cancelActiveListeners()
      // After a second sign-out in a row, keep the earlier choices, because the first one has already reset the store.
      if (phase !== 'asking') previousPreferences = getOriginalState().oneTrust.preferences
      phase = 'asking'
      const flag = await openAfterTimeout(signal, readConsentFlag())
      // The store was reset in the meantime, so this effect has already started again.
      if (signal.aborted) return
      if (flag === 'failure') return continueLaunch('failure')
      if (flag === 'disabled') return initializeOneTrustAsDisabled()
      store.dispatch(setOneTrustEnabled(true))
      store.dispatch(initialize())
    },
  })

  startAppListening({
    actionCreator: resetConsent,
    effect: () => {
      phase = 'asking'
      previousPreferences = store.getState().oneTrust.preferences
      stopFollowing?.()
      clearOneTrustData()
      store.dispatch(initialize())
    },
  })

  startAppListening({
    actionCreator: initialize,
    effect: async (_, { cancelActiveListeners, signal }) => {
      if (phase === 'settled' || !store.getState().oneTrust.isOneTrustEnabled) return
      cancelActiveListeners()
      try {
        await openAfterTimeout(signal, startSDK())
        if (signal.aborted) return
        followChanges()
        const answer = await readAnswer()
        if (signal.aborted) return
        phase = 'settled'
        store.dispatch(setOneTrustEnabled(true))
        store.dispatch(markAsInitialized(answer))
      } catch {
        if (!signal.aborted) continueLaunch('failure')
      }
    },
  })

  registerConsentServiceListeners()
}
