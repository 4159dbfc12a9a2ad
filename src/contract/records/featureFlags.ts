import { z } from 'zod'

/** Flags that the main service returns, because the app needs them before the flag service knows the viewer. */
export const brannocFeatureFlagNameSchema = z.enum(['featureOneTrust', 'featureDeepLinkingForceInit'])
export type BrannocFeatureFlagName = z.infer<typeof brannocFeatureFlagNameSchema>

export const variantPayloadSchema = z.object({
  name: z.string(),
  payload: z.object({ type: z.string(), value: z.string() }).optional(),
})
export type VariantPayload = z.infer<typeof variantPayloadSchema>
