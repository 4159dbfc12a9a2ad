import { useEffect, useMemo } from 'react'
import { sendErrorToSentry } from '@/analytics/sendErrorToSentry'
import { type FlagName, type PayloadOf, qnvFlags } from '@/contract/flagDefinitions'
import { type DecodedVariant, decodePayload, disabledResult } from './decodePayload'
import { getOverride } from './overrides'
import { useClientVariant, useFlagGroups } from './SafeUnleashProvider'

export type SafeVariant<Payload> = DecodedVariant<Payload> & {
  isReady: boolean
  /** True if a tester has chosen the variant on this device. */
  isOverridden: boolean
}

/** Many components can read the same flag, but an invalid payload is only reported once. */
const reported = new Set<string>()

function reportInvalidPayload(flagName: FlagName, variantName: string, payload: string, error: unknown) {
  const id = JSON.stringify([flagName, variantName, payload])
  if (reported.has(id)) return
  reported.add(id)
  sendErrorToSentry({ name: 'SafeUnleashClient', error, context: { extra: { flagName, variantName } } })
}

/** Every variant except "disabled" counts as on, whatever its `enabled` field says. */
export function useSafeVariant<Name extends FlagName>(name: Name): SafeVariant<PayloadOf<Name>> {
  const isReady = useFlagGroups() !== undefined
  const override = getOverride(name)
  const assigned = useClientVariant(name)
  const variant = override ?? assigned
  const isOn = variant.name !== '' && variant.name !== 'disabled'
  const decoded = useMemo(
    () => (isOn ? decodePayload<PayloadOf<Name>>(qnvFlags[name], variant.payload) : undefined),
    [name, isOn, variant],
  )

  useEffect(() => {
    if (decoded?.isValid === false) {
      reportInvalidPayload(name, variant.name, variant.payload?.value ?? '', decoded.error)
    }
  }, [decoded, name, variant])

  const state = { isReady, isOverridden: override !== undefined }
  return decoded?.isValid
    ? { ...state, payload: decoded.payload, variantName: variant.name, isEnabled: true }
    : { ...state, ...disabledResult }
}
