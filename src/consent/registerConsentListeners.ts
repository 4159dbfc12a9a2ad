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
 * Asks for the viewer's consent in each launch, and after each sign-out and reset. Must be called before
 * `markStoreAsInitialized` is dispatched.
 */
export function registerConsentListeners() {
  startAppListening({
    actionCreator: clearStore,
    effect: (_, { getOriginalState }) => {
      // The choices belong to the device, so they outlive a sign-out.
      store.dispatch(updatePreferences(getOriginalState().oneTrust.preferences))
    },
  })

  startAppListening({ actionCreator: resetConsent, effect: clearOneTrustData })

  startAppListening({
    matcher: isAnyOf(markStoreAsInitialized, clearStore, resetConsent),
    effect: async (action, { cancelActiveListeners, getState, pause }) => {
      // Ends the earlier effects at `pause`, so that the responses to their requests are ignored.
      cancelActiveListeners()
      // If the service is disabled, the viewer's consent stays unknown until the tester restarts the app.
      if (resetConsent.match(action) && !getState().oneTrust.isOneTrustEnabled) return

      /** Waits for a response. Opens the app in the meantime if the response is late. */
      function waitFor<T>(request: Promise<T>) {
        const timer = setTimeout(() => storeResult('late'), MAX_LAUNCH_DELAY_MS)
        return pause(request.catch(() => 'failed' as const)).finally(() => clearTimeout(timer))
      }
      const flag = await waitFor(readConsentFlag())
      storeResult(flag === 'needed' ? await waitFor(askConsentService()) : flag)
    },
  })

  void until(({ oneTrust }) => oneTrust.isInitialized && oneTrust.isOneTrustEnabled).then(
    followConsentChanges,
  )
}
