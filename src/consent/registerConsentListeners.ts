import { isAnyOf } from '@reduxjs/toolkit'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { api } from '@/client/serviceClient'
import {
  clearOneTrustData,
  getConsentStatusForCategory,
  initializeOneTrustSDK,
  shouldShowBanner,
} from '@/platform/consentSdk'
import { withTimeLimit } from '@/platform/timeLimit'
import { appConfigVariables, runtimeEnvVariables } from '@/state/configuration'
import { isIos } from '@/state/platformFacts'
import { markStoreAsInitialized } from '@/state/slices/coreSlice'
import {
  type ConsentCategory,
  type ConsentPreferences,
  initialize,
  markAsInitialized,
  ONE_TRUST_CATEGORY_IDS,
  OneTrustConsentStatus,
  resetConsent,
  setConsentFlowCompleted,
  setOneTrustEnabled,
  updatePreferences,
} from '@/state/slices/oneTrustSlice'
import { clearStore } from '@/state/slices/userSlice'
import { startAppListening, store } from '@/state/store'
import { registerConsentServiceListeners } from './consentServiceListeners'
import { consentCategories, toConsentStatus } from './consentStatus'
import { followConsentChanges } from './followConsentChanges'

/** The app stays hidden until consent is settled, so neither service may hold it up. */
const TIME_LIMIT = 5000

let stopFollowing: (() => void) | undefined

/** What the viewer had refused when consent was last set going. */
let refused: ConsentCategory[] = []

/**
 * The consent service runs where the main service says so for this device, or where a tester does. Undefined when the
 * main service doesn't say.
 */
async function isOneTrustWanted() {
  const { deviceId } = cachedDeviceInfo
  try {
    const answer = await withTimeLimit(TIME_LIMIT, () =>
      api.v1.featureFlags.getFeatureFlags.query({ query: { deviceId } }),
    )
    if (answer.status !== 200) return undefined
    const isOn = answer.body.featureFlags.featureOneTrust === true
    return isOn || store.getState().devMenu.featureOneTrustEnabled === true
  } catch {
    return undefined
  }
}

function followChanges() {
  stopFollowing?.()
  stopFollowing = followConsentChanges((changes) => store.dispatch(updatePreferences(changes)))
}

/** Without the consent service everything counts as allowed. */
function initializeOneTrustAsDisabled({ except = [] }: { except?: ConsentCategory[] } = {}) {
  const { GIVEN, DENIED } = OneTrustConsentStatus
  stopFollowing?.()
  const preferences = consentCategories.map((name) => [name, except.includes(name) ? DENIED : GIVEN])
  store.dispatch(setOneTrustEnabled(except.length > 0))
  store.dispatch(
    markAsInitialized({
      preferences: Object.fromEntries(preferences) as ConsentPreferences,
      shouldShowBanner: false,
    }),
  )
  store.dispatch(setConsentFlowCompleted(true))
}

/** A service that fails must not undo what the viewer has refused: that stays in force, and can be changed. */
function settleAfterFailure() {
  initializeOneTrustAsDisabled({ except: refused })
  if (refused.length > 0) followChanges()
}

function startSDK() {
  const { appId, storageLocation } = appConfigVariables.oneTrust
  return initializeOneTrustSDK({
    storageLocation,
    appId: appId[runtimeEnvVariables.environment]?.[isIos ? 'ios' : 'android'] ?? '',
    language: store.getState().persistedLocalData.language,
  })
}

async function readDecisions() {
  const readCategory = async (category: (typeof consentCategories)[number]) => [
    category,
    toConsentStatus(await getConsentStatusForCategory(ONE_TRUST_CATEGORY_IDS[category])),
  ]
  const [isBannerDue, preferences] = await Promise.all([
    shouldShowBanner(),
    Promise.all(consentCategories.map(readCategory)),
  ])
  return {
    preferences: Object.fromEntries(preferences) as ConsentPreferences,
    shouldShowBanner: isBannerDue,
  }
}

/** The bundle's entry calls it before it announces the store, which sets consent going. */
export function registerConsentListeners() {
  startAppListening({
    matcher: isAnyOf(markStoreAsInitialized, clearStore),
    effect: async (_, { cancelActiveListeners, signal, getOriginalState }) => {
      cancelActiveListeners()
      const { preferences } = getOriginalState().oneTrust
      refused = consentCategories.filter((name) => preferences[name] === OneTrustConsentStatus.DENIED)
      const isWanted = await isOneTrustWanted()
      // A reset has started it anew.
      if (signal.aborted) return
      if (isWanted === undefined) return settleAfterFailure()
      if (!isWanted) return initializeOneTrustAsDisabled()
      store.dispatch(setOneTrustEnabled(true))
      store.dispatch(initialize())
    },
  })

  startAppListening({
    actionCreator: resetConsent,
    effect: () => {
      refused = []
      stopFollowing?.()
      clearOneTrustData()
      store.dispatch(initialize())
    },
  })

  startAppListening({
    actionCreator: initialize,
    effect: async (_, { cancelActiveListeners, signal }) => {
      const { isInitialized, isOneTrustEnabled } = store.getState().oneTrust
      if (isInitialized || !isOneTrustEnabled) return
      cancelActiveListeners()
      try {
        await withTimeLimit(TIME_LIMIT, startSDK)
        if (signal.aborted) return
        followChanges()
        const decisions = await readDecisions()
        if (!signal.aborted) store.dispatch(markAsInitialized(decisions))
      } catch {
        if (!signal.aborted) settleAfterFailure()
      }
    },
  })

  registerConsentServiceListeners()
}
