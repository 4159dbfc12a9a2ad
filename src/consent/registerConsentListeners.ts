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

/** The app stays hidden until consent is settled; after so long it opens without an answer. */
const PATIENCE = 5000

let stopFollowing: (() => void) | undefined

/** What was known of the viewer's consent when it was last set going. */
let known: ConsentPreferences

/** The app has opened without the answer, which still counts when it comes. */
let isAnswerLate = false

/**
 * The consent service runs where the main service says so for this device, or where a tester does. Undefined when the
 * main service doesn't say.
 */
async function isOneTrustWanted() {
  const { deviceId } = cachedDeviceInfo
  try {
    const answer = await api.v1.featureFlags.getFeatureFlags.query({ query: { deviceId } })
    if (answer.status !== 200) return undefined
    const isOn = answer.body.featureFlags.featureOneTrust === true
    return isOn || store.getState().devMenu.featureOneTrustEnabled === true
  } catch {
    return undefined
  }
}

function followChanges() {
  stopFollowing?.()
  stopFollowing = followConsentChanges((changes) => {
    // At each start the service tells all it knows: of who is still being asked, that they have refused.
    if (!store.getState().oneTrust.showConsentBanner) store.dispatch(updatePreferences(changes))
  })
}

const preferencesBy = (statusOf: (name: ConsentCategory) => OneTrustConsentStatus) =>
  Object.fromEntries(consentCategories.map((name) => [name, statusOf(name)])) as ConsentPreferences

/** Settles consent without the consent service. What isn't given stays so, and can be changed. */
function settle(preferences: ConsentPreferences, { isLate = false } = {}) {
  isAnswerLate = isLate
  stopFollowing?.()
  const isAllGiven = consentCategories.every((name) => preferences[name] === GIVEN)
  store.dispatch(setOneTrustEnabled(!isAllGiven))
  store.dispatch(markAsInitialized({ preferences, shouldShowBanner: false }))
  store.dispatch(setConsentFlowCompleted(true))
  if (!isAllGiven) followChanges()
}

/** Without the consent service everything counts as allowed. */
const initializeOneTrustAsDisabled = () => settle(preferencesBy(() => GIVEN))

/** A service that fails must not undo what the viewer has refused. */
function settleAfterFailure() {
  const { preferences } = store.getState().oneTrust
  settle(preferencesBy((name) => ([known[name], preferences[name]].includes(DENIED) ? DENIED : GIVEN)))
}

/** Whoever waits too long gets into the app, where nobody may track without the consent that they gave before. */
async function openMeanwhile<T>(signal: AbortSignal, answer: Promise<T>) {
  const timer = setTimeout(() => {
    if (!signal.aborted) settle(known, { isLate: true })
  }, PATIENCE)
  try {
    return await answer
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
    // As long as it asks, the service tells the same of who hasn't answered as of who has refused.
    const isUndecided = isBannerDue && status === DENIED && known[category] !== DENIED
    return [category, isUndecided ? NOT_YET_GATHERED : status]
  }
  const preferences = await Promise.all(consentCategories.map(readCategory))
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
      isAnswerLate = false
      known = getOriginalState().oneTrust.preferences
      const isWanted = await openMeanwhile(signal, isOneTrustWanted())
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
      known = store.getState().oneTrust.preferences
      stopFollowing?.()
      clearOneTrustData()
      store.dispatch(initialize())
    },
  })

  startAppListening({
    actionCreator: initialize,
    effect: async (_, { cancelActiveListeners, signal }) => {
      const { isInitialized, isOneTrustEnabled } = store.getState().oneTrust
      if ((isInitialized && !isAnswerLate) || !isOneTrustEnabled) return
      cancelActiveListeners()
      try {
        await openMeanwhile(signal, startSDK())
        if (signal.aborted) return
        followChanges()
        const decisions = await readDecisions()
        if (signal.aborted) return
        isAnswerLate = false
        store.dispatch(setOneTrustEnabled(true))
        store.dispatch(markAsInitialized(decisions))
      } catch {
        if (!signal.aborted) settleAfterFailure()
      }
    },
  })

  registerConsentServiceListeners()
}
