import { z } from 'zod'

/** The flags that the main service itself answers. */
export const brannocFeatureFlagNameSchema = z.enum(['featureOneTrust', 'featureDeepLinkingForceInit'])
export type BrannocFeatureFlagName = z.infer<typeof brannocFeatureFlagNameSchema>

/** A variant as the flag service lists it. */
export const variantPayloadSchema = z.object({
  name: z.string(),
  payload: z.object({ type: z.string(), value: z.string() }).optional(),
})
export type VariantPayload = z.infer<typeof variantPayloadSchema>
