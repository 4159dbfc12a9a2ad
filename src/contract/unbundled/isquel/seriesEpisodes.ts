import { z } from 'zod'
import { c, type Routes } from '../../builder'
import { episodePath, idText, notNegative, seriesPath } from '../../values'
import { answers } from '../answers'
import { columns } from '../derive'
import { episodeSubtitlesSchema, episodeWriteSchema } from './contentSchemas'
import { branchPath } from './seriesBranches'

const branchQuery = z.object({ branchId: idText.optional() })
const episodeChange = episodeWriteSchema.omit(columns('number')).partial()
const positions = z.array(z.object({ episodeId: notNegative, position: notNegative }))

export const episodeRoutes = {
  getEpisodes: {
    summary: 'Gets all episodes of a series of schema version 1 with their language versions',
    method: 'GET',
    path: '/:seriesId/episodes',
    pathParams: () => seriesPath,
    query: () => z.object({ includeDeprecateEpisodes: z.coerce.boolean<boolean>().optional() }),
    responses: answers.untypedOrFailed,
  },
  getEpisodeSubtitles: {
    summary: 'Gets all subtitles of an episode',
    method: 'GET',
    path: '/:seriesId/episodes/:episodeId/subtitles',
    pathParams: () => episodePath,
    responses: answers.untypedOrFailed,
  },
  createEpisode: {
    summary: 'Creates an episode in a branch',
    method: 'POST',
    path: '/:seriesId/branches/:branchId/create-episode-deprecated',
    pathParams: () => branchPath,
    body: () => episodeWriteSchema,
    responses: answers.createdOrFailed,
  },
  updateEpisode: {
    summary: 'Changes an episode',
    method: 'PUT',
    path: '/:seriesId/episodes/:episodeId',
    pathParams: () => episodePath,
    query: () => branchQuery,
    body: () => episodeChange,
    responses: answers.ok,
  },
  updateEpisodeSubtitles: {
    summary: "Saves an episode's subtitles by language",
    method: 'POST',
    path: '/:seriesId/episode-subtitles',
    pathParams: () => seriesPath,
    query: () => z.union([z.object({ episodeNumber: idText }), z.object({ episodeId: idText })]),
    body: () => episodeSubtitlesSchema,
    responses: answers.ok,
  },
  deleteEpisodeFromBranch: {
    summary: 'Removes an episode from a branch',
    method: 'DELETE',
    path: '/:seriesId/branches/:branchId/episodes/:episodeId',
    pathParams: () => branchPath.extend({ episodeId: idText }),
    body: c.noBody(),
    responses: answers.ok,
  },
  deleteEpisodeFromSeries: {
    summary: 'Deletes an episode from its series',
    method: 'DELETE',
    path: '/:seriesId/episodes/:episodeId',
    pathParams: () => episodePath,
    body: c.noBody(),
    responses: answers.ok,
  },
  updateEpisodeByNumber: {
    summary: 'Changes the episode with a number',
    method: 'PUT',
    path: '/:seriesId/episodes-by-number/:episodeNumber',
    pathParams: () => seriesPath.extend({ episodeNumber: idText }),
    query: () => branchQuery,
    body: () => episodeChange,
    responses: answers.ok,
    deprecated: true,
  },
  createMultipleEpisodes: {
    summary: 'Creates many episodes',
    method: 'POST',
    path: '/:seriesId/multiple-episodes',
    pathParams: () => seriesPath,
    query: () => branchQuery,
    body: () => z.object({ episodes: z.array(episodeWriteSchema) }),
    responses: answers.okOrFailed,
  },
  updateEpisodesPrices: {
    summary: "Sets the price of a branch's episodes from one number to another",
    method: 'PUT',
    path: '/:seriesId/branches/:branchId/episodes-prices',
    pathParams: () => branchPath,
    body: () => z.object({ from: notNegative, to: z.number().min(1), cost: z.number().min(0).max(10_000) }),
    responses: answers.okOrFailed,
  },
  setBranchEpisodeNumbers: {
    summary: "Numbers a branch's episodes",
    method: 'PUT',
    path: '/:seriesId/branches/:branchId/set-episode-numbers',
    pathParams: () => branchPath,
    body: () => positions,
    responses: answers.ok,
  },
  setSeriesDefaultEpisodeNumbers: {
    summary: "Sets the default numbers of a series' episodes",
    method: 'PUT',
    path: '/:seriesId/set-default-episode-numbers',
    pathParams: () => seriesPath,
    body: () => positions,
    responses: answers.ok,
  },
} as const satisfies Routes
