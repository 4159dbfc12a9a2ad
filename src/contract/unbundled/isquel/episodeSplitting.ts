/*
 * Declares the routes under /episode-splitting that prepare, start and manage the cutting of a
 * series' video into episodes. Cuts, encoder flags, file name, first episode number and branch are
 * each saved by a route of their own, and one GET returns them together. Jobs are started or
 * retried by POST and cancelled, failed or cleared by DELETE. Most requests name a film by series
 * and orientation, in the body for POST and in the query for DELETE.
 */
import { z } from 'zod'
import { c } from '../../builder'
import { idParam } from '../../values'
import { message } from '../responses'
import { ffmpegFlagsSchema } from './ffmpegFlags'
import { orientationSchema, SplitRange } from './values'

/** Identifies the uncut video of a series. There is one for each orientation. */
const film = z.object({ seriesId: z.number(), orientation: orientationSchema })
/**
 * Replaces the numeric seriesId with idParam, because query values arrive as text while a JSON
 * body can carry a real number.
 */
const filmQuery = film.extend({ seriesId: idParam })

/**
 * A plain object of fields rather than a schema, so it can be spread into both the stored settings
 * and the answer of saveSplits. All three may be absent. The frame rate must be a whole number
 * above zero: 30 passes, 29.97 does not.
 */
const savedSplits = {
  splits: z.array(SplitRange).optional(),
  newSplits: z.array(SplitRange).optional(),
  fps: z.int().positive().optional(),
}

/** The stored settings for splitting the video of a series into episodes, by orientation. */
export const seriesSplittingDataSchema = z.partialRecord(
  orientationSchema,
  z.object({
    ...savedSplits,
    originalFileName: z.string().nullish(),
    ffmpegFlags: ffmpegFlagsSchema.nullish(),
    startingEpisodeNumber: z.int().min(0).optional(),
    branchId: z.int().positive().nullish(),
  }),
)

export const episodeSplittingRouter = c.router(
  {
    splitEpisodes: {
      summary: "Splits a series' film into episodes",
      method: 'POST',
      path: '/split-episodes',
      // Names the film and nothing else. Cuts, flags and numbering are not part of this request,
      // as they have save routes of their own.
      body: () => film,
      responses: { 200: message, 400: message, 409: message },
    },
    retryJob: {
      summary: 'Splits an episode that has failed off again',
      method: 'POST',
      path: '/retry-job',
      // Unlike splitEpisodes, a retry brings its own range. The fields of SplitRange sit beside
      // episodeNumber at the top level, not in a nested object.
      body: () => film.extend({ episodeNumber: z.number(), ...SplitRange.shape }),
      responses: { 200: message, 400: message },
    },
    cancelPendingJobs: {
      summary: 'Cancels all jobs that wait',
      method: 'DELETE',
      path: '/cancel-pending-jobs',
      // Covers one orientation of one series, so the jobs of another orientation need a second
      // call.
      query: () => filmQuery,
      responses: { 200: message },
    },
    killJob: {
      summary: "Marks one episode's job as failed",
      method: 'DELETE',
      path: '/kill-job',
      // Takes the episode's id, whereas retryJob takes its number. The two must not be swapped.
      query: () => filmQuery.extend({ episodeId: idParam }),
      responses: { 200: message, 400: message },
    },
    addOrientation: {
      summary: "Adds orientations to a series' splitting",
      method: 'POST',
      path: '/orientation',
      // Leaves out the film schema because one call can name several orientations. The outcome is
      // told by the added flag, not by the status, which is 200 in both cases.
      body: () => z.object({ seriesId: z.number(), orientations: z.array(orientationSchema) }),
      responses: { 200: () => z.object({ added: z.boolean(), message: z.string() }) },
    },
    saveSplits: {
      summary: 'Saves the cuts',
      method: 'POST',
      path: '/save-splits',
      // The splits must be sent, though the list may be empty. The answer can also hold newSplits
      // and fps, which this body does not accept.
      body: () => film.extend({ splits: z.array(SplitRange) }),
      responses: { 200: () => z.object({ seriesId: z.number(), ...savedSplits }) },
    },
    saveFFmpegFlags: {
      summary: "Saves the encoder's flags",
      method: 'POST',
      path: '/ffmpeg-flags',
      // Expects a complete set of flags, not a change to some of them: { crf: 20 } fails because
      // preset and ca are required. The bitrate rule of the flags schema applies too.
      body: () => film.extend({ flags: ffmpegFlagsSchema }),
      responses: { 200: message },
    },
    saveOriginalFileName: {
      summary: "Saves the name of the film's file",
      method: 'POST',
      path: '/original-file-name',
      body: () => film.extend({ originalFileName: z.string() }),
      responses: { 200: message },
    },
    saveStartingEpisodeNumber: {
      summary: 'Saves the number of the first episode',
      method: 'POST',
      path: '/starting-episode-number',
      // Numbering may begin at 0. Negative numbers and fractions fail.
      body: () => film.extend({ startingEpisodeNumber: z.int().min(0) }),
      responses: { 200: message },
    },
    saveBranchId: {
      summary: 'Saves the branch that the episodes go to, or clears it',
      method: 'POST',
      path: '/branch-id',
      // Null clears the branch. The key itself is required, so leaving it out is an error and not
      // a way to clear.
      body: () => film.extend({ branchId: z.int().positive().nullable() }),
      responses: { 200: message },
    },
    getEpisodeSplittingData: {
      summary: "Gets all that is saved for a series' splitting",
      method: 'GET',
      path: '/get-episode-splitting-data',
      // Needs no orientation, as the answer is keyed by it. An orientation without saved settings
      // may be absent from the answer.
      query: () => z.object({ seriesId: idParam }),
      responses: { 200: () => seriesSplittingDataSchema },
    },
    clearJobs: {
      summary: 'Deletes all jobs',
      method: 'DELETE',
      path: '/clear-jobs',
      query: () => filmQuery,
      responses: { 200: () => z.object({ deleted: z.literal(true) }) },
    },
  },
  { pathPrefix: '/episode-splitting' },
)
