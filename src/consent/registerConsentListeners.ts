import { isAnyOf } from '@reduxjs/toolkit'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { api } from '@/client/serviceClient'
import {
  clearOneTrustData,
  getConsentStatusForCategory,
  initializeOneTrustSDK,
  shouldShowBanner,
} from '@/platform/consentSdk'
import { appConfigVariables, runtimeEnvVariables } from '@/state/configuration'
import { isIos } from '@/state/platformFacts'
import { markStoreAsInitialized } from '@/state/slices/coreSlice'
import {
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
import { consentCategories, toConsentStatus } from './consentStatus'
import { followConsentChanges } from './followConsentChanges'

/** The app stays hidden until consent is settled, so a slow service may not hold it up. */
const FLAG_TIME_LIMIT = 5000

let stopFollowing: (() => void) | undefined

/** The consent service runs where the main service says so for this device, or where a tester does. */
async function isOneTrustWanted() {
  let timer: ReturnType<typeof setTimeout> | undefined
  const timeLimit = new Promise<undefined>((resolve) => {
    timer = setTimeout(() => resolve(undefined), FLAG_TIME_LIMIT)
  })
  try {
    const { deviceId } = cachedDeviceInfo
    const answer = await Promise.race([
      api.v1.featureFlags.getFeatureFlags.query({ query: { deviceId } }),
      timeLimit,
    ])
    if (answer?.status !== 200) return false
    const isOn = answer.body.featureFlags.featureOneTrust === true
    return isOn || store.getState().devMenu.featureOneTrustEnabled === true
  } catch {
    return false
  } finally {
    clearTimeout(timer)
  }
}

/** Without the consent service everything counts as allowed. */
function initializeOneTrustAsDisabled() {
  const preferences = consentCategories.map((category) => [category, OneTrustConsentStatus.GIVEN])
  store.dispatch(setOneTrustEnabled(false))
  store.dispatch(
    markAsInitialized({
      preferences: Object.fromEntries(preferences) as ConsentPreferences,
      shouldShowBanner: false,
    }),
  )
  store.dispatch(setConsentFlowCompleted(true))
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
    effect: async (_, { cancelActiveListeners, signal }) => {
      cancelActiveListeners()
      const isWanted = await isOneTrustWanted()
      // A reset has started it anew.
      if (signal.aborted) return
      if (!isWanted) return initializeOneTrustAsDisabled()
      store.dispatch(setOneTrustEnabled(true))
      store.dispatch(initialize())
    },
  })

  startAppListening({
    actionCreator: resetConsent,
    effect: () => {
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
      stopFollowing?.()
      try {
        await startSDK()
        if (signal.aborted) return
        stopFollowing = followConsentChanges((changes) => store.dispatch(updatePreferences(changes)))
        const decisions = await readDecisions()
        if (!signal.aborted) store.dispatch(markAsInitialized(decisions))
      } catch {
        if (signal.aborted) return
        stopFollowing?.()
        initializeOneTrustAsDisabled()
      }
    },
  })
}
