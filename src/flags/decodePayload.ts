import type { z } from 'zod'
import type { FlagDefinition } from '@/contract/flagDefinitions'
import type { Variant } from '@/contract/toggles'

type DecodedPayload<Payload> = { isValid: true; payload: Payload | null } | { isValid: false; error: unknown }

export type DecodedVariant<Payload> = {
  payload: Payload | null
  /** "disabled" if the flag is off or its payload is invalid. */
  variantName: string
  isEnabled: boolean
}

export const disabledResult = { payload: null, variantName: 'disabled', isEnabled: false }

const schemas = new Map<() => z.ZodType, z.ZodType>()

function getSchema({ definition }: FlagDefinition) {
  if (!definition) return undefined
  const schema = schemas.get(definition) ?? definition()
  schemas.set(definition, schema)
  return schema
}

export function decodePayload<Payload>(
  flag: FlagDefinition | undefined,
  payload: Variant['payload'],
): DecodedPayload<Payload> {
  try {
    const value: unknown = payload?.type === 'json' ? JSON.parse(payload.value) : payload?.value
    const schema = flag && getSchema(flag)
    return { isValid: true, payload: ((schema ? schema.parse(value) : value) ?? null) as Payload | null }
  } catch (error) {
    return { isValid: false, error }
  }
}

export function decodeVariant<Payload>(
  flag: FlagDefinition | undefined,
  { enabled, name, payload }: Variant,
): DecodedVariant<Payload> {
  const decoded = enabled ? decodePayload<Payload>(flag, payload) : undefined
  return decoded?.isValid ? { payload: decoded.payload, variantName: name, isEnabled: true } : disabledResult
}
