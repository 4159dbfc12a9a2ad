import { type ABTestName, type PayloadOf, qnvABTestToggles } from '@/contract/flagDefinitions'
import { type ABTestStatus, disabledABTest, isControlVariant, isDefaultVariant } from './abTestStatus'
import { decodePayload } from './decodePayload'
import { findToggle, readVariant } from './flagsInForce'
import { isForcedUniversalControl } from './groups'
import { getOverride } from './overrides'
import { getFlagsInForce } from './unleashClient'

/** For code outside screens: the answer of this moment. */
export function getSafeABTestStatus<Name extends ABTestName>(name: Name): ABTestStatus<PayloadOf<Name>> {
  const flags = getFlagsInForce().get()
  const { client, groups } = flags
  const isReady = groups !== undefined
  const isUniversalControl = isReady && (groups.isUniversalControl || isForcedUniversalControl())
  const isRenewalsHoldout = isReady && groups.disabledByHoldout.includes(name)
  const state = { isReady, isUniversalControl, isRenewalsHoldout }
  if (!isReady || isUniversalControl || isRenewalsHoldout) return { ...state, ...disabledABTest }

  const variant = getOverride(name) ?? readVariant(client, findToggle(flags, name))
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
