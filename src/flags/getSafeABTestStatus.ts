import { type ABTestName, type PayloadOf, qnvABTestToggles } from '@/contract/flagDefinitions'
import { type ABTestStatus, getABTestStatus } from './abTestStatus'
import { findToggle, readVariant } from './appliedFlags'
import { decodeVariant } from './decodePayload'
import { getOverride } from './overrides'
import { getAppliedFlags } from './unleashClient'

/**
 * Returns the current status of an A/B test, for code outside components. Components use `useSafeABTest`, which
 * re-renders them when the status changes.
 */
export function getSafeABTestStatus<Name extends ABTestName>(name: Name): ABTestStatus<PayloadOf<Name>> {
  const flags = getAppliedFlags().get()
  const { isDefault: _, ...status } = getABTestStatus(name, flags.groups, () => {
    const variant = getOverride(name) ?? readVariant(flags.client, findToggle(flags, name))
    return decodeVariant<PayloadOf<Name>>(qnvABTestToggles[name], variant)
  })
  return status
}
