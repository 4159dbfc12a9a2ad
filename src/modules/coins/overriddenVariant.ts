import type { ABTestName } from '@/contract/flagDefinitions'
import { getSafeFeatureStatus } from '@/flags/getSafeFeatureStatus'

/** The variant that a tester has chosen on this device: the service then goes by it, too. */
export function getOverriddenVariant(name: ABTestName) {
  const { isOverridden, variantName } = getSafeFeatureStatus(name)
  return isOverridden ? variantName : undefined
}
