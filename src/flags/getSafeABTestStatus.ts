import { type ABTestName, type PayloadOf, qnvABTestToggles } from '@/contract/flagDefinitions'
import { type ABTestStatus, disabledABTest, isControlVariant, isDefaultVariant } from './abTestStatus'
import { decodePayload } from './decodePayload'
import { getTestsDisabledByHoldout, isForcedUniversalControl, isInUniversalControl } from './groups'
import { getOverride } from './overrides'
import { getUnleashClient } from './unleashClient'

/** For code outside screens: the answer of this moment. */
export function getSafeABTestStatus<Name extends ABTestName>(name: Name): ABTestStatus<PayloadOf<Name>> {
  const client = getUnleashClient()
  const isReady = client.isReady()
  const isUniversalControl = isReady && (isInUniversalControl(client) || isForcedUniversalControl())
  const isRenewalsHoldout = isReady && getTestsDisabledByHoldout(client).includes(name)
  const state = { isReady, isUniversalControl, isRenewalsHoldout }
  if (!isReady || isUniversalControl || isRenewalsHoldout) return { ...state, ...disabledABTest }

  const variant = getOverride(name) ?? client.getVariant(name)
  const decoded = variant.enabled
    ? decodePayload<PayloadOf<Name>>(qnvABTestToggles[name], variant.payload)
    : undefined
  if (!decoded?.isValid) return { ...state, ...disabledABTest }
  const isDefault = isDefaultVariant(variant.name)
  const isControl = isControlVariant(variant.name)
  return {
    ...state,
    payload: decoded.payload,
    variantName: variant.name,
    isTestEnabled: !isDefault,
    isControl,
    isVariant: !isDefault && !isControl,
  }
}
