import { listOf, optional, or, type Reader, record, text, truth } from './readers'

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

export const readPayload: Reader<NonNullable<Variant['payload']>> = record({ type: text, value: text })
export const readVariant: Reader<Variant> = record({
  name: text,
  enabled: truth,
  payload: optional(readPayload),
})

/** The service may leave the variant of a flag out. */
export const readToggles: Reader<Toggle[]> = listOf(
  record({ name: text, enabled: truth, variant: or(readVariant, disabledVariant) }),
)
