import { z } from 'zod'

/** Flags that come from the main service instead of the flag service. */
export const brannocFeatureFlagNameSchema = z.enum(['featureOneTrust', 'featureDeepLinkingForceInit'])
export type BrannocFeatureFlagName = z.infer<typeof brannocFeatureFlagNameSchema>

export const variantPayloadSchema = z.object({
  name: z.string(),
  payload: z.object({ type: z.string(), value: z.string() }).optional(),
})
export type VariantPayload = z.infer<typeof variantPayloadSchema>
