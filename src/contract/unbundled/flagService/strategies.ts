/*
 * Builds the schemas for strategies from small parts: constraints and variants go into strategies,
 * these into milestones, and milestones together with safeguards into a release plan. An error
 * deep inside therefore rejects the whole plan. Constants are defined before the schemas that use
 * them, because each schema is built as the module loads.
 */
import { z } from 'zod'

// The rules that decide who gets a flag, in the format of the flag service's admin API.

const text = z.string()
/**
 * Values must be strings, so { rollout: '50' } passes and { rollout: 50 } fails.
 */
const parameters = z.record(text, text).nullable()

/**
 * Both value and values may be missing or null, whatever the operator is. Their fit to the
 * operator isn't checked here, so a reader must expect either to be absent.
 */
export const featureFlagStrategyConstraintSchema = z.object({
  contextName: text,
  operator: z.enum([
    'NOT_IN',
    'IN',
    'STR_ENDS_WITH',
    'STR_STARTS_WITH',
    'STR_CONTAINS',
    'NUM_EQ',
    'NUM_GT',
    'NUM_GTE',
    'NUM_LT',
    'NUM_LTE',
    'DATE_AFTER',
    'DATE_BEFORE',
    'SEMVER_EQ',
    'SEMVER_GT',
    'SEMVER_LT',
    'REGEX',
  ]),
  caseInsensitive: z.boolean().nullish(),
  inverted: z.boolean().nullish(),
  values: z.array(text).nullish(),
  value: text.nullish(),
})
/**
 * Not nullable itself. Strategies add null where they use it, but a segment must have a list,
 * which may be empty.
 */
const constraints = z.array(featureFlagStrategyConstraintSchema)

export const featureFlagStrategyVariantSchema = z.object({
  name: text,
  weight: z.number(),
  weightType: z.enum(['variable', 'fix']),
  stickiness: text,
  payload: z.object({ type: text, value: text }).nullish(),
})

export const featureFlagStrategiesSchema = z.object({
  name: text,
  id: text.nullable(),
  title: text.nullable(),
  disabled: z.boolean().nullable(),
  featureName: text.nullable(),
  sortOrder: z.number().nullable(),
  segments: z.array(z.number()).nullable(),
  constraints: constraints.nullable(),
  variants: z.array(featureFlagStrategyVariantSchema),
  parameters,
})

/**
 * A whole number from 0, so -1 and 2.5 fail. It serves for the segment's id as well as for its
 * usage counts.
 */
const count = z.int().min(0)

export const strategySegmentSchema = z.object({
  id: count,
  name: text,
  constraints,
  createdAt: text,
  description: text.nullable(),
  usedInFeatures: count.nullable(),
  usedInProjects: count.nullable(),
  project: text.nullable(),
  createdBy: text.nullable(),
})

/**
 * Differs from the strategy of a flag: the name is in strategyName, the id can't be null, and
 * variants can.
 */
export const milestoneStrategy = z.object({
  id: text,
  milestoneId: text,
  sortOrder: z.number(),
  strategyName: text,
  title: text.nullable(),
  parameters,
  constraints: constraints.nullable(),
  variants: z.array(featureFlagStrategyVariantSchema).nullable(),
  segments: z.array(z.number()).nullable(),
})

/**
 * Null and an empty list are both valid for strategies.
 */
export const milestoneSchema = z.object({
  id: text,
  name: text,
  sortOrder: z.number(),
  releasePlanDefinitionId: text,
  startedAt: text.nullable(),
  transitionCondition: z.object({ intervalMinutes: z.number() }).nullable(),
  progressionExecutedAt: text.nullable(),
  pausedAt: text.nullable(),
  strategies: z.array(milestoneStrategy).nullable(),
})

/**
 * Each label maps to a list, so { app: ['a'] } passes and { app: 'a' } fails.
 */
export const safeguardSchema = z.object({
  id: text,
  action: z.object({ type: text, id: text }),
  triggerCondition: z.object({ operator: z.enum(['>', '<']), threshold: z.number() }),
  impactMetric: z.object({
    id: text,
    metricName: text,
    timeRange: z.enum(['hour', 'day', 'week', 'month']),
    aggregationMode: z.enum(['rps', 'count', 'avg', 'sum', 'p95', 'p99', 'p50']),
    labelSelectors: z.record(text, z.array(text)),
  }),
})

/**
 * The literal admits only objects marked as 'plan'.
 */
export const releasePlanSchema = z.object({
  id: text,
  name: text,
  discriminator: z.literal('plan'),
  featureName: text,
  environment: text,
  createdByUserId: z.number(),
  createdAt: text,
  milestones: z.array(milestoneSchema),
  releasePlanTemplateId: text,
  description: text.nullable(),
  activeMilestoneId: text.nullable(),
  safeguards: z.array(safeguardSchema).nullable(),
})
