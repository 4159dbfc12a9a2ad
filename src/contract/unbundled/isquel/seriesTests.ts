import { z } from 'zod'
import type { Routes } from '../../builder'
import { filledText, language, seriesPath } from '../../values'
import { answers } from '../answers'

const replaced = filledText.optional()

export const MetadataAbTestVariant = z.object({
  uid: filledText,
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

/** One test of a series for some languages. */
export const MetadataAbTestDistribution = z.object({
  uid: filledText,
  languages: z.array(language),
  variants: z.array(MetadataAbTestVariant),
  startDate: z.string().optional(),
  endDate: z.string().optional(),
})

const variantPath = seriesPath.extend({ variantUid: filledText })
/** Must be there, and says nothing. */
const emptyBody = z.object({})

/** Tests show viewers different covers, titles or summaries of one series. */
export const metadataTestRoutes = {
  updateMetadataAbTests: {
    summary: 'Sets the tests of a series',
    method: 'PUT',
    path: '/:seriesId/meta-data-ab-tests',
    pathParams: () => seriesPath,
    body: () =>
      z.object({
        metadataABTests: z.object({ distributions: z.array(MetadataAbTestDistribution) }),
        applyWinnerOverrides: z.boolean().optional(),
      }),
    responses: answers.okOrFailed,
  },
  applyMetadataAbTestWinnerOverrides: {
    summary: 'Gives the series what the winner of a finished test shows',
    method: 'POST',
    path: '/:seriesId/meta-data-ab-tests/distributions/:distributionUid/apply-winner-overrides',
    pathParams: () => seriesPath.extend({ distributionUid: filledText }),
    body: () => emptyBody,
    responses: answers.okOrFailed,
  },
  setMetadataAbTestControl: {
    summary: 'Makes a variant the control of its test',
    method: 'PATCH',
    path: '/:seriesId/meta-data-ab-tests/variants/:variantUid/control',
    pathParams: () => variantPath,
    body: () => emptyBody,
    responses: answers.okOrFailed,
  },
  clearMetadataAbTestControl: {
    summary: 'Makes a variant the control of its test no longer',
    method: 'DELETE',
    path: '/:seriesId/meta-data-ab-tests/variants/:variantUid/control',
    pathParams: () => variantPath,
    body: () => emptyBody,
    responses: answers.okOrFailed,
  },
  overwriteMetadataAbTestVariant: {
    summary: 'Deprecates a variant and moves its users to another, if one is named',
    method: 'PATCH',
    path: '/:seriesId/meta-data-ab-tests/variants/:variantUid/deprecate',
    pathParams: () => variantPath,
    /** A variant's uid, or "default". */
    body: () => z.object({ targetVariantUid: filledText.optional() }),
    responses: answers.okOrFailed,
  },
} as const satisfies Routes
