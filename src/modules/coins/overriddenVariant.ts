import type { ABTestName } from '@/contract/flagDefinitions'
import { getSafeFeatureStatus } from '@/flags/getSafeFeatureStatus'

/**
 * Returns the variant of an A/B test that a tester has chosen on this device. The app sends it to the service, so that
 * both use the same variant.
 */
export function getOverriddenVariant(name: ABTestName) {
  const { isOverridden, variantName } = getSafeFeatureStatus(name)
  return isOverridden ? variantName : undefined
}
