/*
 * Describes flags at two levels of detail: short entries for a list, and the full data of one flag
 * with its environments, strategies and release plans. Both levels share the tag schema, and the
 * strategy rules come from the neighbouring module. Times stay plain strings, and keys that a
 * schema doesn't name are dropped from the result instead of causing an error.
 */
import { z } from 'zod'
import {
  featureFlagStrategiesSchema,
  featureFlagStrategyVariantSchema,
  releasePlanSchema,
} from './strategies'

// Flags in the format of the flag service's admin API.

const text = z.string()
/**
 * Nullable isn't optional: the key must be present, even if its value is null. A flag without the
 * key fails.
 */
const nullableString = text.nullable()
const nullableNumber = z.number().nullable()
const nullableBoolean = z.boolean().nullable()

export const featureFlagTagSchema = z.object({ value: text, type: text, color: nullableString })

/**
 * Adds overrides to the variant of a strategy. The key is required but may be null, whereas the
 * inherited payload may also be missing.
 */
export const featureFlagVariantVariantSchema = featureFlagStrategyVariantSchema.extend({
  overrides: z.array(z.object({ contextName: text, values: z.array(text) })).nullable(),
})
const variants = z.array(featureFlagVariantVariantSchema)
export const featureFlagVariantsSchema = z.object({ version: z.number(), variants })

/**
 * Used only for the list. A variantCount of '2' passes here and 2 fails, the reverse of the
 * details below, so the two environment schemas can't replace each other.
 */
export const featureFlagEnvironmentSchema = z.object({
  name: text,
  type: text,
  enabled: z.boolean(),
  sortOrder: z.number(),
  /**
   * In a list of flags, the flag service sends this number as a string. In the details of a flag, it sends a number.
   */
  variantCount: text,
  lastSeenAt: nullableString,
  hasStrategies: nullableBoolean,
  hasEnabledStrategies: nullableBoolean,
})

export const featureFlagDetailsForListSchema = z.object({
  name: text,
  type: text,
  enabled: z.boolean(),
  description: nullableString,
  stale: z.boolean(),
  favorite: z.boolean(),
  impressionData: z.boolean(),
  createdAt: text,
  environments: z.array(featureFlagEnvironmentSchema),
  lastSeenAt: nullableString,
  tags: z.array(featureFlagTagSchema),
})
/**
 * One invalid flag makes the whole list fail.
 */
export const featureFlagListSchema = z.object({
  version: z.number(),
  features: z.array(featureFlagDetailsForListSchema),
})

/**
 * Here variantCount is a number or null. Apart from name and enabled, each field accepts null, so
 * code that reads strategies or variants must handle null as well as an empty list.
 */
export const featureFlagDetailsEnvironmentSchema = z.object({
  name: text,
  enabled: z.boolean(),
  featureName: nullableString,
  environment: nullableString,
  type: nullableString,
  sortOrder: nullableNumber,
  variantCount: nullableNumber,
  strategies: z.array(featureFlagStrategiesSchema).nullable(),
  variants: variants.nullable(),
  changeRequestIds: z.array(z.number()).nullable(),
  milestoneName: nullableString,
  milestoneOrder: nullableNumber,
  totalMilestones: nullableNumber,
  lastSeenAt: nullableString,
  hasStrategies: nullableBoolean,
  hasEnabledStrategies: nullableBoolean,
  releasePlans: z.array(releasePlanSchema).nullable(),
  yes: nullableNumber,
  no: nullableNumber,
})

/**
 * Shared by the creator of a flag and its collaborators.
 */
export const userInfoSchema = z.object({ id: text, name: text, imageUrl: text })

/**
 * Only name, environments and tags can't be null. The lifecycle may be null as a whole, but if it
 * is present, a stage outside the five names rejects the entire flag.
 */
export const featureFlagDetailsSchema = z.object({
  name: text,
  type: nullableString,
  description: nullableString,
  archived: nullableBoolean,
  project: nullableString,
  enabled: nullableBoolean,
  stale: nullableBoolean,
  favorite: nullableBoolean,
  impressionData: nullableBoolean,
  createdAt: nullableString,
  createdBy: userInfoSchema.nullable(),
  archivedAt: nullableString,
  environments: z.array(featureFlagDetailsEnvironmentSchema),
  tags: z.array(featureFlagTagSchema),
  children: z.array(text).nullable(),
  lifecycle: z
    .object({
      stage: z.enum(['initial', 'pre-live', 'live', 'completed', 'archived']),
      enteredStageAt: text,
      status: nullableString,
    })
    .nullable(),
  dependencies: z
    .array(z.object({ feature: text, enabled: nullableBoolean, variants: z.array(text).nullable() }))
    .nullable(),
  collaborators: z.object({ users: z.array(userInfoSchema) }).nullable(),
  links: z
    .array(z.object({ id: text, url: text, title: nullableString, feature: nullableString }))
    .nullable(),
  lastSeenAt: nullableString,
  variants: variants.nullable(),
})
