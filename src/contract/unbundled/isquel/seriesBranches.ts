import { z } from 'zod'
import { c, type Routes } from '../../builder'
import { idText, language, notNegative, seriesPath } from '../../values'
import { answers } from '../answers'
import { columns } from '../derive'
import { branchSelectSchema, branchWriteSchema } from './contentSchemas'

export const branchPath = seriesPath.extend({ branchId: idText })

/** How the viewers of some languages are spread over a series' branches. */
export const BranchDistribution = z.object({
  uid: z.string(),
  languages: z.array(language),
  distributionList: z.array(z.object({ branchId: notNegative, chance: z.number().min(0).max(100) })),
})

const yesOrNo = z
  .enum(['true', 'false'])
  .transform((text) => text === 'true')
  .optional()

/** A branch is one of a series' lists of episodes. */
export const branchRoutes = {
  createBranch: {
    summary: 'Creates a branch, from scratch or as a copy',
    method: 'POST',
    path: '/:seriesId/branches',
    pathParams: () => seriesPath,
    query: () => z.object({ includeSubtitles: yesOrNo, pullEpisodesFromCatalog: yesOrNo }),
    body: () => branchWriteSchema,
    responses: answers.createdOrFailed,
  },
  getAllBranches: {
    summary: 'Gets the branches of a series',
    method: 'GET',
    path: '/:seriesId/branches',
    pathParams: () => seriesPath,
    query: () => z.object({ onlyLive: z.string().optional() }),
    responses: answers.untyped,
  },
  getBranchUserCounts: {
    summary: 'Counts the users of each branch',
    method: 'GET',
    path: '/:seriesId/branches/:branchId/user-counts',
    pathParams: () => branchPath,
    responses: answers.untyped,
  },
  getBranchDeprecated: {
    summary: 'Gets a branch with its episodes in the older form',
    method: 'GET',
    path: '/:seriesId/branches-deprecated/:branchId',
    pathParams: () => branchPath,
    responses: answers.untyped,
  },
  getBranchEpisodes: {
    summary: 'Gets a branch with its episodes',
    method: 'GET',
    path: '/:seriesId/branches/:branchId',
    pathParams: () => branchPath,
    responses: answers.untyped,
  },
  addBranchEpisodes: {
    summary: 'Adds episodes to a branch',
    method: 'POST',
    path: '/:seriesId/branches/:branchId/episodes',
    pathParams: () => branchPath,
    /** Their ids. */
    body: () => z.array(notNegative),
    responses: answers.ok,
  },
  updateBranch: {
    summary: "Changes a branch's name, comment and notes",
    method: 'PUT',
    path: '/:seriesId/branches/:branchId',
    pathParams: () => branchPath,
    body: () => branchWriteSchema.omit(columns('chance', 'isActive', 'isDeprecated')).partial(),
    responses: answers.untypedOrFailed,
  },
  deprecateBranch: {
    summary: 'Deprecates a branch in favour of another',
    method: 'PUT',
    path: '/:seriesId/branches/:branchId/to/:destinationBranchId',
    pathParams: () => branchPath.extend({ destinationBranchId: idText }),
    query: () =>
      z.object({
        /** Any text but "true" means no. */
        deprecateV0Episodes: z
          .string()
          .transform((text) => text === 'true')
          .optional(),
      }),
    body: c.noBody(),
    responses: answers.untyped,
  },
  deprecatev0Episodes: {
    summary: "Deprecates a branch's episodes of schema version 0",
    method: 'PUT',
    path: '/:seriesId/branches/:branchId/deprecate-v0-episodes',
    pathParams: () => branchPath,
    body: c.noBody(),
    responses: { 200: 'ok' },
  },
  deleteBranch: {
    summary: 'Deletes a deprecated branch of a series of schema version 1',
    method: 'DELETE',
    path: '/:seriesId/branches/:branchId',
    pathParams: () => branchPath,
    body: c.noBody(),
    responses: answers.untypedOrFailed,
  },
  updateMultipleBranches: {
    summary: 'Sets chance and active flag of branches',
    method: 'PUT',
    path: '/:seriesId/branches',
    pathParams: () => seriesPath,
    body: () =>
      z.object({
        branches: z.array(
          branchSelectSchema.omit(columns('name', 'comment', 'seriesId', 'createdAt', 'updatedAt')),
        ),
      }),
    responses: answers.untypedOrFailed,
    deprecated: true,
  },
  updateSeriesDistributions: {
    summary: "Sets the series' distributions and which branches are active",
    method: 'PUT',
    path: '/:seriesId/branch-distribution',
    pathParams: () => seriesPath,
    body: () =>
      z.object({
        distributions: z.array(BranchDistribution),
        branches: z.array(z.object({ id: notNegative, isActive: z.boolean() })),
      }),
    responses: answers.ok,
  },
} as const satisfies Routes
