import { z } from 'zod'
import {
  featureFlagStrategiesSchema,
  featureFlagStrategyVariantSchema,
  releasePlanSchema,
} from './strategies'

/** Flags as the flag service's administration tells them: in a list, and one in detail. */

const text = z.string()
const maybeText = text.nullable()
const maybeNumber = z.number().nullable()
const maybeTruth = z.boolean().nullable()

export const featureFlagTagSchema = z.object({ value: text, type: text, color: maybeText })

export const featureFlagVariantVariantSchema = featureFlagStrategyVariantSchema.extend({
  overrides: z.array(z.object({ contextName: text, values: z.array(text) })).nullable(),
})
const variants = z.array(featureFlagVariantVariantSchema)
export const featureFlagVariantsSchema = z.object({ version: z.number(), variants })

export const featureFlagEnvironmentSchema = z.object({
  name: text,
  type: text,
  enabled: z.boolean(),
  sortOrder: z.number(),
  /** A text here, a number in the detailed form. */
  variantCount: text,
  lastSeenAt: maybeText,
  hasStrategies: maybeTruth,
  hasEnabledStrategies: maybeTruth,
})

export const featureFlagDetailsForListSchema = z.object({
  name: text,
  type: text,
  enabled: z.boolean(),
  description: maybeText,
  stale: z.boolean(),
  favorite: z.boolean(),
  impressionData: z.boolean(),
  createdAt: text,
  environments: z.array(featureFlagEnvironmentSchema),
  lastSeenAt: maybeText,
  tags: z.array(featureFlagTagSchema),
})
export const featureFlagListSchema = z.object({
  version: z.number(),
  features: z.array(featureFlagDetailsForListSchema),
})

export const featureFlagDetailsEnvironmentSchema = z.object({
  name: text,
  enabled: z.boolean(),
  featureName: maybeText,
  environment: maybeText,
  type: maybeText,
  sortOrder: maybeNumber,
  variantCount: maybeNumber,
  strategies: z.array(featureFlagStrategiesSchema).nullable(),
  variants: variants.nullable(),
  changeRequestIds: z.array(z.number()).nullable(),
  milestoneName: maybeText,
  milestoneOrder: maybeNumber,
  totalMilestones: maybeNumber,
  lastSeenAt: maybeText,
  hasStrategies: maybeTruth,
  hasEnabledStrategies: maybeTruth,
  releasePlans: z.array(releasePlanSchema).nullable(),
  yes: maybeNumber,
  no: maybeNumber,
})

export const userInfoSchema = z.object({ id: text, name: text, imageUrl: text })

export const featureFlagDetailsSchema = z.object({
  name: text,
  type: maybeText,
  description: maybeText,
  archived: maybeTruth,
  project: maybeText,
  enabled: maybeTruth,
  stale: maybeTruth,
  favorite: maybeTruth,
  impressionData: maybeTruth,
  createdAt: maybeText,
  createdBy: userInfoSchema.nullable(),
  archivedAt: maybeText,
  environments: z.array(featureFlagDetailsEnvironmentSchema),
  tags: z.array(featureFlagTagSchema),
  children: z.array(text).nullable(),
  lifecycle: z
    .object({
      stage: z.enum(['initial', 'pre-live', 'live', 'completed', 'archived']),
      enteredStageAt: text,
      status: maybeText,
    })
    .nullable(),
  dependencies: z
    .array(z.object({ feature: text, enabled: maybeTruth, variants: z.array(text).nullable() }))
    .nullable(),
  collaborators: z.object({ users: z.array(userInfoSchema) }).nullable(),
  links: z.array(z.object({ id: text, url: text, title: maybeText, feature: maybeText })).nullable(),
  lastSeenAt: maybeText,
  variants: variants.nullable(),
})
