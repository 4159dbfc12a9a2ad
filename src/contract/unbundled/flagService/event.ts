/*
 * Validates entries of the flag service's audit log. The accepted event types come from one block
 * of text that is split into names when the module loads, and an entry whose type isn't among them
 * fails as a whole. The creation time is converted to a Date, while the data before and after the
 * change passes through unchecked.
 */
import { z } from 'zod'

/**
 * Any run of spaces or line breaks separates two names. Without the trim, the split would also
 * yield an empty name at each end, and an empty type would be accepted.
 */
const types = `
  feature-created feature-updated feature-deleted feature-archived feature-revived
  feature-metadata-updated feature-project-change feature-import feature-tagged feature-untagged
  feature-tag-import feature-strategy-add feature-strategy-update feature-strategy-remove
  feature-stale-on feature-stale-off feature-environment-enabled feature-environment-disabled
  drop-features drop-feature-tags feature-potentially-stale-on strategy-created strategy-updated
  strategy-deleted strategy-deprecated strategy-reactivated strategy-import drop-strategies
  context-field-created context-field-updated context-field-deleted project-created
  project-updated project-deleted project-import drop-projects tag-created tag-deleted tag-import
  drop-tags tag-type-created tag-type-updated tag-type-deleted tag-type-import drop-tag-types
  addon-config-created addon-config-updated addon-config-deleted user-created user-updated
  user-deleted environment-import drop-environments segment-created segment-updated
  segment-deleted suggest-change-created strategy-order-changed
`

/** An entry in the flag service's audit log. */
export const unleashEvent = z.object({
  id: z.number().min(0),
  createdAt: z.coerce.date<Date>(),
  type: z.enum(types.trim().split(/\s+/)),
  createdBy: z.string(),
  project: z.string().nullish(),
  environment: z.string().nullish(),
  featureName: z.string().nullish(),
  data: z.unknown().optional(),
  preData: z.unknown().optional(),
  tags: z.array(z.object({ value: z.string(), type: z.string().nullish() })).nullish(),
})
