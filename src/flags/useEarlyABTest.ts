import type { ABTestName } from '@/contract/flagDefinitions'
import { isControlVariant, isDefaultVariant } from './abTestStatus'
import { useSafeABTest } from './useSafeABTest'
import { useSafeVariant } from './useSafeVariant'

/** For what would jump under the viewer's thumb: until the service has answered, what an earlier run was told. */
export function useEarlyABTest(name: ABTestName) {
  const { isReady, isVariant } = useSafeABTest(name)
  const { isEnabled, variantName } = useSafeVariant(name)
  const wasVariant = isEnabled && !isDefaultVariant(variantName) && !isControlVariant(variantName)
  return { isReady, isVariant: isReady ? isVariant : wasVariant }
}
