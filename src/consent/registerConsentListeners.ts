import { isAnyOf } from '@reduxjs/toolkit'
import { cachedDeviceInfo } from '@/client/cachedDeviceInfo'
import { api } from '@/client/serviceClient'
import { wait } from '@/platform/network/wait'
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
  consentCategories,
  markAsInitialized,
  ONE_TRUST_CATEGORY_IDS,
  resetConsent,
  setOneTrustEnabled,
  updatePreferences,
} from '@/state/slices/oneTrustSlice'
import { clearStore } from '@/state/slices/userSlice'
import { startAppListening, store } from '@/state/store'
import { applyConsentResult, type ConsentResult } from './applyConsentResult'
import { followConsentChanges } from './followConsentChanges'
import { until } from './untilConsentIsKnown'

/** Timeout for each response about the viewer's consent. The splash screen is shown until then. */
const MAX_LAUNCH_DELAY_MS = 5000

/** The main service or a tester can enable the consent service on this device. */
async function readConsentFlag() {
  const { deviceId } = cachedDeviceInfo
  const { status, body } = await api.v1.featureFlags.getFeatureFlags.query({ query: { deviceId } })
  if (status !== 200) throw new Error('The main service returned no flags')
  const isEnabledByTester = store.getState().devMenu.featureOneTrustEnabled === true
  return body.featureFlags.featureOneTrust === true || isEnabledByTester ? 'needed' : 'not needed'
}

async function askConsentService(): Promise<ConsentResult> {
  const { appId, storageLocation } = appConfigVariables.oneTrust
  await initializeOneTrustSDK({
    storageLocation,
    appId: appId[runtimeEnvVariables.environment]?.[isIos ? 'ios' : 'android'] ?? '',
    language: store.getState().persistedLocalData.language,
  })
  const isBannerDue = await shouldShowBanner()
  const choices = await Promise.all(
    consentCategories.map(async (name) => [
      name,
      await getConsentStatusForCategory(ONE_TRUST_CATEGORY_IDS[name]),
    ]),
  )
  return { choices: Object.fromEntries(choices), isBannerDue }
}

function storeResult(result: ConsentResult) {
  const { isServiceEnabled, ...consent } = applyConsentResult(store.getState().oneTrust.preferences, result)
  store.dispatch(setOneTrustEnabled(isServiceEnabled))
  store.dispatch(markAsInitialized(consent))
}

/**
 * Asks for the viewer's consent in each launch, and after each reset. Must be called before `markStoreAsInitialized` is
 * dispatched.
 */
export function registerConsentListeners() {
  startAppListening({
    matcher: isAnyOf(markStoreAsInitialized, clearStore, resetConsent),
    effect: async (action, { cancelActiveListeners, getOriginalState, getState, pause }) => {
      // Ignore the responses to earlier requests.
      cancelActiveListeners()
      if (clearStore.match(action)) {
        // The choices belong to the device, so they outlive a sign-out.
        store.dispatch(updatePreferences(getOriginalState().oneTrust.preferences))
      }
      if (resetConsent.match(action)) {
        clearOneTrustData()
        // If the service is disabled, the viewer's consent stays unknown until the tester restarts the app.
        if (!getState().oneTrust.isOneTrustEnabled) return
      }

      /** Waits for a response. Opens the app in the meantime if the response is late. */
      async function waitFor<T>(request: Promise<T>) {
        const response = request.catch(() => 'failed' as const)
        const timeOut = wait(MAX_LAUNCH_DELAY_MS).then(() => 'late' as const)
        // `pause` ends this effect if `cancelActiveListeners` was called in the meantime.
        if ((await pause(Promise.race([response, timeOut]))) === 'late') storeResult('late')
        return pause(response)
      }
      const flag = await waitFor(readConsentFlag())
      storeResult(flag === 'needed' ? await waitFor(askConsentService()) : flag)
    },
  })

  void until(({ oneTrust }) => oneTrust.isInitialized && oneTrust.isOneTrustEnabled).then(
    followConsentChanges,
  )
}
