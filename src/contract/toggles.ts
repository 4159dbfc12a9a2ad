import { boolean, listOf, object, optional, type Reader, string, withDefault } from './readers'

/** The variant of a flag that a viewer gets. */
export interface Variant {
  /** "disabled" if the flag is off. */
  name: string
  enabled: boolean
  /** True if the flag is on, regardless of the variant. */
  feature_enabled?: boolean
  payload?: { type: string; value: string }
}

/** A flag in the format of the flag service's frontend API. */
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

/** A flag without a valid variant gets `disabledVariant`. */
export const readToggles: Reader<Toggle[]> = listOf(
  object({ name: string, enabled: boolean, variant: withDefault(readVariant, disabledVariant) }),
)
