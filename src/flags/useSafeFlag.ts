import type { FeatureName } from '@/contract/flagDefinitions'
import { getOverride } from './overrides'
import { useClientVariant } from './SafeUnleashProvider'

export function useSafeFlag(name: FeatureName): boolean {
  const { feature_enabled: isEnabled = false } = useClientVariant(name)
  return getOverride(name)?.feature_enabled ?? isEnabled
}
