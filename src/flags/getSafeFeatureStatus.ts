import {
  type FeatureName,
  type FlagDefinition,
  type FlagName,
  type PayloadOf,
  qnvFeatureToggles,
} from '@/contract/flagDefinitions'
import { decodePayload } from './decodePayload'
import { findToggle, readVariant } from './flagsInForce'
import { getOverride } from './overrides'
import { getFlagsInForce } from './unleashClient'

/** Nobody checks the payload of an A/B test here. */
type PayloadHere<Name extends FlagName> = Name extends FeatureName ? PayloadOf<Name> : unknown

export type FeatureStatus<Payload> = {
  payload: Payload | null
  isEnabled: boolean
  variantName: string
  /** A tester has chosen the variant on this device. */
  isOverridden: boolean
  isReady: boolean
}

/** For code outside screens: the answer of this moment, whatever groups the viewer is in. */
export function getSafeFeatureStatus<Name extends FlagName>(name: Name): FeatureStatus<PayloadHere<Name>> {
  const flags = getFlagsInForce().get()
  const override = getOverride(name)
  const variant = override ?? readVariant(flags.client, findToggle(flags, name))
  const state = { isOverridden: override !== undefined, isReady: flags.groups !== undefined }

  const features: Partial<Record<FlagName, FlagDefinition>> = qnvFeatureToggles
  const decoded = variant.enabled
    ? decodePayload<PayloadHere<Name>>(features[name], variant.payload)
    : undefined
  return decoded?.isValid
    ? { ...state, payload: decoded.payload, variantName: variant.name, isEnabled: true }
    : { ...state, payload: null, variantName: 'disabled', isEnabled: false }
}
