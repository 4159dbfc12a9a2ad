/*
 * Declares the routes for a series' branches: creating, reading, filling, deprecating and deleting
 * them, and sharing viewers out among them. The series router spreads these routes in, so their
 * paths are relative to /series. A branch is addressed by series id and branch id together, and
 * the episode routes reuse that path schema. Name and notes are changed through updateBranch,
 * while active flags and chances go through the distribution route.
 */
import { z } from 'zod'
import { c, type Routes } from '../../builder'
import { idParam, language, nonNegative, seriesPathParams } from '../../values'
import { columns } from '../derive'
import { responses } from '../responses'
import { branchSelectSchema, branchWriteSchema } from './contentSchemas'

/**
 * Fits paths that contain both :seriesId and :branchId. The episode routes import it too, so a
 * change here reaches them as well.
 */
export const branchPath = seriesPathParams.extend({ branchId: idParam })

/** The percentage of viewers that get each branch of a series, for the given languages. */
export const BranchDistribution = z.object({
  uid: z.string(),
  languages: z.array(language),
  distributionList: z.array(z.object({ branchId: nonNegative, chance: z.number().min(0).max(100) })),
})

/**
 * Compares text because a query has no booleans, and Boolean("false") would be true. "true" gives
 * true, "false" gives false, an absent value stays undefined, and anything else, such as "1", is
 * refused.
 */
const yesOrNo = z
  .enum(['true', 'false'])
  .transform((text) => text === 'true')
  .optional()

/** Routes for the branches of a series. Each branch is an alternative list of its episodes. */
export const branchRoutes = {
  createBranch: {
    summary: 'Creates a branch, from scratch or as a copy',
    method: 'POST',
    path: '/:seriesId/branches',
    pathParams: () => seriesPathParams,
    // These switches are in the query, while the branch to copy from is fromBranchId in the body.
    query: () => z.object({ includeSubtitles: yesOrNo, pullEpisodesFromCatalog: yesOrNo }),
    // Uses the full write schema, so the chance and active flags can be part of a new branch,
    // though updateBranch leaves them out.
    body: () => branchWriteSchema,
    responses: responses.createdOrFailed,
  },
  getAllBranches: {
    summary: 'Gets the branches of a series',
    method: 'GET',
    path: '/:seriesId/branches',
    pathParams: () => seriesPathParams,
    // Unlike the switches of createBranch, this value is not turned into a boolean. The handler
    // receives the text as it was sent.
    query: () => z.object({ onlyLive: z.string().optional() }),
    responses: responses.untyped,
  },
  getBranchUserCounts: {
    summary: 'Counts the users of each branch',
    method: 'GET',
    path: '/:seriesId/branches/:branchId/user-counts',
    pathParams: () => branchPath,
    responses: responses.untyped,
  },
  getBranchDeprecated: {
    summary: 'Gets a branch with its episodes in the older form',
    method: 'GET',
    path: '/:seriesId/branches-deprecated/:branchId',
    pathParams: () => branchPath,
    responses: responses.untyped,
  },
  getBranchEpisodes: {
    summary: 'Gets a branch with its episodes',
    method: 'GET',
    path: '/:seriesId/branches/:branchId',
    // The same path also serves updateBranch with PUT and deleteBranch with DELETE, so the method
    // decides what happens.
    pathParams: () => branchPath,
    responses: responses.untyped,
  },
  addBranchEpisodes: {
    summary: 'Adds episodes to a branch',
    method: 'POST',
    path: '/:seriesId/branches/:branchId/episodes',
    pathParams: () => branchPath,
    /** Ids of the episodes. */
    body: () => z.array(nonNegative),
    responses: responses.ok,
  },
  updateBranch: {
    summary: "Changes a branch's name, comment and notes",
    method: 'PUT',
    path: '/:seriesId/branches/:branchId',
    pathParams: () => branchPath,
    // Leaves out chance, active flag and deprecation, which have routes of their own, so an edit
    // of the texts cannot shift viewers between branches. The rest is optional, and a body may
    // hold just the changed fields.
    body: () => branchWriteSchema.omit(columns('chance', 'isActive', 'isDeprecated')).partial(),
    responses: responses.untypedOrFailed,
  },
  deprecateBranch: {
    summary: 'Deprecates a branch in favour of another',
    method: 'PUT',
    path: '/:seriesId/branches/:branchId/to/:destinationBranchId',
    // One seriesId covers both ids, so the path has no way to name a destination in another
    // series.
    pathParams: () => branchPath.extend({ destinationBranchId: idParam }),
    query: () =>
      z.object({
        /** True only for the string "true". */
        deprecateV0Episodes: z
          .string()
          .transform((text) => text === 'true')
          .optional(),
      }),
    body: c.noBody(),
    responses: responses.untyped,
  },
  deprecatev0Episodes: {
    summary: "Deprecates a branch's episodes of schema version 0",
    method: 'PUT',
    path: '/:seriesId/branches/:branchId/deprecate-v0-episodes',
    // Works on the episodes of one branch. The similar switch on deprecateBranch belongs to a
    // request that also names a destination.
    pathParams: () => branchPath,
    body: c.noBody(),
    responses: { 200: 'ok' },
  },
  deleteBranch: {
    summary: 'Deletes a deprecated branch of a series of schema version 1',
    method: 'DELETE',
    path: '/:seriesId/branches/:branchId',
    // Has the same path parameters as the read route and no body. The summary's conditions depend
    // on stored data, so this schema cannot check them.
    pathParams: () => branchPath,
    body: c.noBody(),
    responses: responses.untypedOrFailed,
  },
  updateMultipleBranches: {
    summary: 'Sets chance and active flag of branches',
    method: 'PUT',
    path: '/:seriesId/branches',
    pathParams: () => seriesPathParams,
    // Starts from the select schema rather than the write schema, because each entry must keep its
    // id to say which branch it changes. The path names the series alone.
    body: () =>
      z.object({
        branches: z.array(
          branchSelectSchema.omit(columns('name', 'comment', 'seriesId', 'createdAt', 'updatedAt')),
        ),
      }),
    responses: responses.untypedOrFailed,
    deprecated: true,
  },
  updateSeriesDistributions: {
    summary: "Sets the series' distributions and which branches are active",
    method: 'PUT',
    path: '/:seriesId/branch-distribution',
    pathParams: () => seriesPathParams,
    // Sends distributions and active flags in one request, so a change to both needs no second
    // call. Each chance is checked by itself against 0 to 100: for 50, 30 and 20 each number is
    // tested, not their sum.
    body: () =>
      z.object({
        distributions: z.array(BranchDistribution),
        branches: z.array(z.object({ id: nonNegative, isActive: z.boolean() })),
      }),
    responses: responses.ok,
  },
} as const satisfies Routes
