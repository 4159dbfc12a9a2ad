import type { ABTestName } from '@/contract/flagDefinitions'
import type { Flags } from './appliedFlags'
import { type DecodedVariant, disabledResult } from './decodePayload'
import { isForcedUniversalControl } from './groups'

export type ABTestStatus<Payload> = {
  payload: Payload | null
  /** "disabled" if the test is off for this viewer. */
  variantName: string
  /** True if the test is on for this viewer, and the name of their variant doesn't contain "default". */
  isTestEnabled: boolean
  isControl: boolean
  isVariant: boolean
  isUniversalControl: boolean
  /** True if this test is disabled for the viewer because they belong to the holdout group. */
  isRenewalsHoldout: boolean
  isReady: boolean
}

/**
 * Returns the status of an A/B test. The test is disabled, and its variant isn't read, if a control group excludes the
 * viewer.
 */
export function getABTestStatus<Payload>(
  name: ABTestName,
  groups: Flags['groups'],
  readVariant: () => DecodedVariant<Payload>,
): ABTestStatus<Payload> & { isDefault: boolean } {
  const isReady = groups !== undefined
  const isUniversalControl = isForcedUniversalControl() || groups?.isUniversalControl === true
  const isRenewalsHoldout = groups?.disabledByHoldout.includes(name) === true
  const takesPart = isReady && !isUniversalControl && !isRenewalsHoldout
  const { payload, variantName, isEnabled } = takesPart ? readVariant() : disabledResult
  const isDefault = variantName.includes('default')
  const isControl = variantName.includes('control')
  return {
    payload,
    variantName,
    isTestEnabled: isEnabled && !isDefault,
    isDefault,
    isControl,
    isVariant: isEnabled && !isDefault && !isControl,
    isUniversalControl,
    isRenewalsHoldout,
    isReady,
  }
}
