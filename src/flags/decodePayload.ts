import type { z } from 'zod'
import type { FlagDefinition } from '@/contract/flagDefinitions'

type Decoded<Payload> = { isValid: true; payload: Payload | null } | { isValid: false; error: unknown }

const schemas = new Map<() => z.ZodType, z.ZodType>()

function getSchema({ definition }: FlagDefinition) {
  if (!definition) return undefined
  const schema = schemas.get(definition) ?? definition()
  schemas.set(definition, schema)
  return schema
}

/** A payload that breaks its flag's schema counts like a switched-off flag. */
export function decodePayload<Payload>(
  flag: FlagDefinition | undefined,
  payload: { type: string; value: string } | undefined,
): Decoded<Payload> {
  try {
    const value: unknown = payload?.type === 'json' ? JSON.parse(payload.value) : payload?.value
    const schema = flag && getSchema(flag)
    return { isValid: true, payload: ((schema ? schema.parse(value) : value) ?? null) as Payload | null }
  } catch (error) {
    return { isValid: false, error }
  }
}
