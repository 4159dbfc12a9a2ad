import {
  type FeatureName,
  type FlagDefinition,
  type FlagName,
  type PayloadOf,
  qnvFeatureToggles,
} from '@/contract/flagDefinitions'
import { findToggle, readVariant } from './appliedFlags'
import { type DecodedVariant, decodeVariant } from './decodePayload'
import { getOverride } from './overrides'
import { getAppliedFlags } from './unleashClient'

/** `getSafeFeatureStatus` validates the payloads of features, but not those of A/B tests. */
type ValidatedPayload<Name extends FlagName> = Name extends FeatureName ? PayloadOf<Name> : unknown

export type FeatureStatus<Payload> = DecodedVariant<Payload> & {
  /** True if a tester has chosen the variant on this device. */
  isOverridden: boolean
  isReady: boolean
}

/**
 * Returns the current status of a flag, for code outside components. Unlike `getSafeABTestStatus`, it doesn't check
 * whether a control group excludes the viewer from an A/B test.
 */
export function getSafeFeatureStatus<Name extends FlagName>(
  name: Name,
): FeatureStatus<ValidatedPayload<Name>> {
  const flags = getAppliedFlags().get()
  const override = getOverride(name)
  const variant = override ?? readVariant(flags.client, findToggle(flags, name))
  const features: Partial<Record<FlagName, FlagDefinition>> = qnvFeatureToggles
  return {
    ...decodeVariant<ValidatedPayload<Name>>(features[name], variant),
    isOverridden: override !== undefined,
    isReady: flags.groups !== undefined,
  }
}
