/*
 * Declares the episode routes that the series router spreads in under /series. They read, create,
 * change, number, price and remove episodes, either across the series or within one branch. The
 * path shows the scope: routes with :branchId act on a branch, and others may take a branch in the
 * query. Content edits and renumbering are kept apart, each with its own body schema.
 */
import { z } from 'zod'
import { c, type Routes } from '../../builder'
import { episodePathParams, idParam, nonNegative, seriesPathParams } from '../../values'
import { columns } from '../derive'
import { responses } from '../responses'
import { episodeSubtitlesSchema, episodeWriteSchema } from './contentSchemas'
import { branchPath } from './seriesBranches'

/**
 * The branch is optional, so a handler must deal with its absence.
 */
const branchQuery = z.object({ branchId: idParam.optional() })
/**
 * Leaves out the number, so an edit cannot renumber an episode. That is done through the two
 * numbering routes at the end. All other fields are optional.
 */
const episodeChange = episodeWriteSchema.omit(columns('number')).partial()
/**
 * Each entry states its position, so the order of the array carries no meaning: [{ episodeId: 9,
 * position: 2 }, { episodeId: 7, position: 1 }] puts episode 7 first. Repeated ids or positions
 * are not caught by this schema.
 */
const positions = z.array(z.object({ episodeId: nonNegative, position: nonNegative }))

export const episodeRoutes = {
  getEpisodes: {
    summary: 'Gets all episodes of a series of schema version 1 with their language versions',
    method: 'GET',
    path: '/:seriesId/episodes',
    pathParams: () => seriesPathParams,
    query: () => z.object({ includeDeprecateEpisodes: z.coerce.boolean<boolean>().optional() }),
    responses: responses.untypedOrFailed,
  },
  getEpisodeSubtitles: {
    summary: 'Gets all subtitles of an episode',
    method: 'GET',
    path: '/:seriesId/episodes/:episodeId/subtitles',
    pathParams: () => episodePathParams,
    responses: responses.untypedOrFailed,
  },
  createEpisode: {
    summary: 'Creates an episode in a branch',
    method: 'POST',
    path: '/:seriesId/branches/:branchId/create-episode-deprecated',
    pathParams: () => branchPath,
    // Here the full schema applies, with the number, unlike in the update routes.
    body: () => episodeWriteSchema,
    responses: responses.createdOrFailed,
  },
  updateEpisode: {
    summary: 'Changes an episode',
    method: 'PUT',
    path: '/:seriesId/episodes/:episodeId',
    pathParams: () => episodePathParams,
    query: () => branchQuery,
    body: () => episodeChange,
    responses: responses.ok,
  },
  updateEpisodeSubtitles: {
    summary: "Saves an episode's subtitles by language",
    method: 'POST',
    path: '/:seriesId/episode-subtitles',
    pathParams: () => seriesPathParams,
    // Accepts either way of naming the episode, and one is required. The number is tried first, so
    // if both are valid the result keeps episodeNumber and drops episodeId.
    query: () => z.union([z.object({ episodeNumber: idParam }), z.object({ episodeId: idParam })]),
    // Holds texts keyed by language, and a body may name just one of them.
    body: () => episodeSubtitlesSchema,
    responses: responses.ok,
  },
  deleteEpisodeFromBranch: {
    summary: 'Removes an episode from a branch',
    method: 'DELETE',
    path: '/:seriesId/branches/:branchId/episodes/:episodeId',
    // Needs the branch as well as the episode, since it takes the episode out of that branch.
    // deleteEpisodeFromSeries has no branch in its path and acts on the whole series.
    pathParams: () => branchPath.extend({ episodeId: idParam }),
    body: c.noBody(),
    responses: responses.ok,
  },
  deleteEpisodeFromSeries: {
    summary: 'Deletes an episode from its series',
    method: 'DELETE',
    path: '/:seriesId/episodes/:episodeId',
    pathParams: () => episodePathParams,
    body: c.noBody(),
    responses: responses.ok,
  },
  updateEpisodeByNumber: {
    summary: 'Changes the episode with a number',
    method: 'PUT',
    path: '/:seriesId/episodes-by-number/:episodeNumber',
    // Finds the episode by number instead of by id, but takes the same query and body as
    // updateEpisode.
    pathParams: () => seriesPathParams.extend({ episodeNumber: idParam }),
    query: () => branchQuery,
    body: () => episodeChange,
    responses: responses.ok,
    deprecated: true,
  },
  createMultipleEpisodes: {
    summary: 'Creates many episodes',
    method: 'POST',
    path: '/:seriesId/multiple-episodes',
    pathParams: () => seriesPathParams,
    query: () => branchQuery,
    // The list is wrapped in an object, unlike the bare array of the numbering routes. Each entry
    // must satisfy the full write schema, and one bad entry fails the request.
    body: () => z.object({ episodes: z.array(episodeWriteSchema) }),
    responses: responses.okOrFailed,
  },
  updateEpisodesPrices: {
    summary: "Sets the price of a branch's episodes from one number to another",
    method: 'PUT',
    path: '/:seriesId/branches/:branchId/episodes-prices',
    pathParams: () => branchPath,
    // One cost applies to the whole range of numbers. The cost may be 0 and at most 10,000, both
    // included, and the upper end of the range must be at least 1.
    body: () => z.object({ from: nonNegative, to: z.number().min(1), cost: z.number().min(0).max(10_000) }),
    responses: responses.okOrFailed,
  },
  setBranchEpisodeNumbers: {
    summary: "Numbers a branch's episodes",
    method: 'PUT',
    path: '/:seriesId/branches/:branchId/set-episode-numbers',
    pathParams: () => branchPath,
    // Sets numbers within this branch, while the next route sets the series' defaults with the
    // same body shape.
    body: () => positions,
    responses: responses.ok,
  },
  setSeriesDefaultEpisodeNumbers: {
    summary: "Sets the default numbers of a series' episodes",
    method: 'PUT',
    path: '/:seriesId/set-default-episode-numbers',
    pathParams: () => seriesPathParams,
    // The path has no branch, as these numbers belong to the series as a whole.
    body: () => positions,
    responses: responses.ok,
  },
} as const satisfies Routes
