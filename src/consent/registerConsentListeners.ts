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
import { applyAnswer, type ConsentAnswer } from './applyAnswer'
import { followConsentChanges } from './followConsentChanges'
import { until } from './untilConsentIsKnown'

/** The splash screen is shown until the viewer's consent is known, but not longer than this. */
const MAX_LAUNCH_DELAY_MS = 10_000

async function askConsentService(): Promise<ConsentAnswer> {
  const { deviceId } = cachedDeviceInfo
  const flags = await api.v1.featureFlags.getFeatureFlags.query({ query: { deviceId } })
  if (flags.status !== 200) return 'failed'
  const { devMenu, persistedLocalData } = store.getState()
  const isEnabledByTester = devMenu.featureOneTrustEnabled === true
  if (flags.body.featureFlags.featureOneTrust !== true && !isEnabledByTester) return 'not needed'

  const { appId, storageLocation } = appConfigVariables.oneTrust
  await initializeOneTrustSDK({
    storageLocation,
    appId: appId[runtimeEnvVariables.environment]?.[isIos ? 'ios' : 'android'] ?? '',
    language: persistedLocalData.language,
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

function storeAnswer(answer: ConsentAnswer) {
  const { isServiceEnabled, ...consent } = applyAnswer(store.getState().oneTrust.preferences, answer)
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
      // Ignore the answers to earlier requests.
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

      const response = askConsentService().catch(() => 'failed' as const)
      // `pause` ends this effect if `cancelActiveListeners` was called in the meantime.
      const answer = await pause(
        Promise.race([response, wait(MAX_LAUNCH_DELAY_MS).then(() => 'late' as const)]),
      )
      storeAnswer(answer)
      if (answer === 'late') storeAnswer(await pause(response))
    },
  })

  void until(({ oneTrust }) => oneTrust.isInitialized && oneTrust.isOneTrustEnabled).then(
    followConsentChanges,
  )
}
