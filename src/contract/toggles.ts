import { boolean, listOf, object, optional, type Reader, string, withDefault } from './readers'

/** What a flag gives a viewer. */
export interface Variant {
  /** "disabled": the flag is off. */
  name: string
  enabled: boolean
  /** The answer to a plain feature check. */
  feature_enabled?: boolean
  payload?: { type: string; value: string }
}

/** A flag as the flag service's frontend format has it. */
export interface Toggle {
  name: string
  enabled: boolean
  impressionData: boolean
  variant: Variant
}

export const disabledVariant: Variant = { name: 'disabled', enabled: false }

export const readPayload: Reader<NonNullable<Variant['payload']>> = object({ type: string, value: string })
export const readVariant: Reader<Variant> = object({
  name: string,
  enabled: boolean,
  payload: optional(readPayload),
})

/** The service may leave the variant of a flag out. */
export const readToggles: Reader<Toggle[]> = listOf(
  object({ name: string, enabled: boolean, variant: withDefault(readVariant, disabledVariant) }),
)
