import { subscribeToConsentChanges } from '@/platform/services/consentSdk'
import { type ConsentPreferences, ONE_TRUST_CATEGORY_IDS } from '@/state/slices/oneTrustSlice'
import { consentCategories, toConsentStatus } from './consentStatus'

const BATCH_DELAY_MS = 500

/**
 * Calls `update` when the viewer changes their consent in the consent service's own screens. Combines changes that
 * quickly follow each other. Returns a function that unsubscribes.
 */
export function followConsentChanges(update: (preferences: Partial<ConsentPreferences>) => void) {
  let pending: Partial<ConsentPreferences> = {}
  let timer: ReturnType<typeof setTimeout> | undefined

  const unsubscribe = subscribeToConsentChanges(Object.values(ONE_TRUST_CATEGORY_IDS), (id, isConsented) => {
    const category = consentCategories.find((candidate) => ONE_TRUST_CATEGORY_IDS[candidate] === id)
    if (!category) return
    pending[category] = toConsentStatus(isConsented)
    clearTimeout(timer)
    timer = setTimeout(() => {
      update(pending)
      pending = {}
    }, BATCH_DELAY_MS)
  })

  return () => {
    clearTimeout(timer)
    unsubscribe()
  }
}
