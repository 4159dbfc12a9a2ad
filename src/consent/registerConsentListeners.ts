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

const { GIVEN, DENIED, NOT_YET_GATHERED } = OneTrustConsentStatus

/** Timeout for each response about the viewer's consent. The splash screen is shown until then. */
const MAX_LAUNCH_DELAY_MS = 5000

let stopFollowing: (() => void) | undefined

/** The viewer's previous choices, which are used if the consent service doesn't respond. */
let previousPreferences: ConsentPreferences

/**
 * True if the launch has continued after a timeout, with the viewer's previous choices. A late response is still
 * applied.
 */
let isResponseLate = false

/**
 * Returns whether the consent service is enabled on this device, either by the main service or by a tester. Returns
 * undefined if the main service doesn't respond.
 */
async function isOneTrustEnabledForDevice() {
  const { deviceId } = cachedDeviceInfo
  try {
    const response = await api.v1.featureFlags.getFeatureFlags.query({ query: { deviceId } })
    if (response.status !== 200) return undefined
    const isOn = response.body.featureFlags.featureOneTrust === true
    return isOn || store.getState().devMenu.featureOneTrustEnabled === true
  } catch {
    return undefined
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

const preferencesBy = (statusOf: (name: ConsentCategory) => OneTrustConsentStatus) =>
  Object.fromEntries(consentCategories.map((name) => [name, statusOf(name)])) as ConsentPreferences

/** Continues the launch with these preferences, instead of the ones from the consent service. */
function settle(preferences: ConsentPreferences, { isLate = false } = {}) {
  isResponseLate = isLate
  stopFollowing?.()
  const isAllGiven = consentCategories.every((name) => preferences[name] === GIVEN)
  store.dispatch(setOneTrustEnabled(!isAllGiven))
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: false }))
  store.dispatch(setConsentFlowCompleted(true))
  if (!isAllGiven) followChanges()
}

/** If the consent service is disabled, no consent is needed. */
const initializeOneTrustAsDisabled = () => settle(preferencesBy(() => GIVEN))

/** If the consent service fails, everything is allowed except what the viewer has refused before. */
function settleAfterFailure() {
  const { preferences } = store.getState().oneTrust
  settle(
    preferencesBy((name) =>
      [previousPreferences[name], preferences[name]].includes(DENIED) ? DENIED : GIVEN,
    ),
  )
}

/** Waits for the response, but after a timeout continues the launch with the viewer's previous choices. */
async function openAfterTimeout<T>(signal: AbortSignal, response: Promise<T>) {
  const timer = setTimeout(() => {
    if (!signal.aborted) settle(previousPreferences, { isLate: true })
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

async function readDecisions() {
  const isBannerDue = await shouldShowBanner()
  const readCategory = async (category: ConsentCategory) => {
    const status = toConsentStatus(await getConsentStatusForCategory(ONE_TRUST_CATEGORY_IDS[category]))
    // While the banner is due, the consent service also returns "denied" for viewers who haven't answered yet.
    const isUndecided = isBannerDue && status === DENIED && previousPreferences[category] !== DENIED
    return [category, isUndecided ? NOT_YET_GATHERED : status]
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
      isResponseLate = false
      previousPreferences = getOriginalState().oneTrust.preferences
      const isEnabled = await openAfterTimeout(signal, isOneTrustEnabledForDevice())
      // The store was reset in the meantime, so this effect has already started again.
      if (signal.aborted) return
      if (isEnabled === undefined) return settleAfterFailure()
      if (!isEnabled) return initializeOneTrustAsDisabled()
      store.dispatch(setOneTrustEnabled(true))
      store.dispatch(initialize())
    },
  })

  startAppListening({
    actionCreator: resetConsent,
    effect: () => {
      previousPreferences = store.getState().oneTrust.preferences
      stopFollowing?.()
      clearOneTrustData()
      store.dispatch(initialize())
    },
  })

  startAppListening({
    actionCreator: initialize,
    effect: async (_, { cancelActiveListeners, signal }) => {
      const { isInitialized, isOneTrustEnabled } = store.getState().oneTrust
      if ((isInitialized && !isResponseLate) || !isOneTrustEnabled) return
      cancelActiveListeners()
      try {
        await openAfterTimeout(signal, startSDK())
        if (signal.aborted) return
        followChanges()
        const decisions = await readDecisions()
        if (signal.aborted) return
        isResponseLate = false
        store.dispatch(setOneTrustEnabled(true))
        store.dispatch(markAsInitialized(decisions))
      } catch {
        if (!signal.aborted) settleAfterFailure()
      }
    },
  })

  registerConsentServiceListeners()
}
