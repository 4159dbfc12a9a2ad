/*
 * Describes the requests that set, settle and retarget the A/B tests of a series. The PUT body
 * holds distributions, each with its own languages and variants; the other routes address one
 * distribution or variant by the uid in the path. Path parameters and bodies are functions that
 * return a schema, so they must be called before anything can be parsed.
 */
import { z } from 'zod'
import type { Routes } from '../../builder'
import { language, requiredString, seriesPathParams } from '../../values'
import { responses } from '../responses'

/**
 * A replacement may be missing but not empty: `{}` passes and `{ title: '' }` fails, so an
 * override can't blank out a text.
 */
const replaced = requiredString.optional()

/**
 * `overrides` itself is required even if it replaces nothing. `chance` is a whole number from 0 to
 * 100, both included, so 100.5 fails.
 */
export const MetadataAbTestVariant = z.object({
  uid: requiredString,
  name: z.string(),
  alias: z.string().optional(),
  controlTarget: z.string().nullish(),
  overrides: z.object({
    coverUrl: replaced,
    title: replaced,
    summary: replaced,
    promotionalCoverUrl: replaced,
    bannerUrl: replaced,
  }),
  chance: z.int().min(0).max(100),
})

/** An A/B test of a series, which only runs in the given languages. */
export const MetadataAbTestDistribution = z.object({
  uid: requiredString,
  languages: z.array(language),
  variants: z.array(MetadataAbTestVariant),
  startDate: z.string().optional(),
  endDate: z.string().optional(),
})

const variantPath = seriesPathParams.extend({ variantUid: requiredString })
/**
 * An object must still be sent: `{}` passes, a missing body doesn't.
 */
const emptyBody = z.object({})

/** A/B tests of a series' cover, title or summary. */
export const metadataTestRoutes = {
  updateMetadataAbTests: {
    summary: 'Sets the tests of a series',
    method: 'PUT',
    path: '/:seriesId/meta-data-ab-tests',
    pathParams: () => seriesPathParams,
    // `applyWinnerOverrides` has no default, so a handler sees undefined when the client leaves it
    // out.
    body: () =>
      z.object({
        metadataABTests: z.object({ distributions: z.array(MetadataAbTestDistribution) }),
        applyWinnerOverrides: z.boolean().optional(),
      }),
    responses: responses.okOrFailed,
  },
  applyMetadataAbTestWinnerOverrides: {
    summary: 'Gives the series what the winner of a finished test shows',
    method: 'POST',
    path: '/:seriesId/meta-data-ab-tests/distributions/:distributionUid/apply-winner-overrides',
    pathParams: () => seriesPathParams.extend({ distributionUid: requiredString }),
    body: () => emptyBody,
    responses: responses.okOrFailed,
  },
  setMetadataAbTestControl: {
    summary: 'Makes a variant the control of its test',
    method: 'PATCH',
    path: '/:seriesId/meta-data-ab-tests/variants/:variantUid/control',
    pathParams: () => variantPath,
    body: () => emptyBody,
    responses: responses.okOrFailed,
  },
  clearMetadataAbTestControl: {
    summary: 'Makes a variant the control of its test no longer',
    method: 'DELETE',
    path: '/:seriesId/meta-data-ab-tests/variants/:variantUid/control',
    // Setting and clearing the control share one path and differ only in the HTTP method.
    pathParams: () => variantPath,
    body: () => emptyBody,
    responses: responses.okOrFailed,
  },
  overwriteMetadataAbTestVariant: {
    summary: 'Deprecates a variant and moves its users to another, if one is named',
    method: 'PATCH',
    path: '/:seriesId/meta-data-ab-tests/variants/:variantUid/deprecate',
    pathParams: () => variantPath,
    /** The uid of the variant that replaces the deprecated one for its viewers, or "default". */
    body: () => z.object({ targetVariantUid: requiredString.optional() }),
    responses: responses.okOrFailed,
  },
} as const satisfies Routes
