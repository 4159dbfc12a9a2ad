/*
 * Declares three small routers for episode durations, for storing subtitles and for reading them
 * back as one text. They are separate because each has its own path prefix. All of them address
 * episodes by series and episode number instead of by episode id.
 */
import { z } from 'zod'
import { c } from '../../builder'
import { languageCodesSchema } from '../../languageCodesSchema'
import { idParam } from '../../values'
import { orientationSchema } from './values'

export const episodeMetadataRouter = c.router(
  {
    batchGetEpisodeDurations: {
      summary: 'Gets the durations of episodes',
      method: 'POST',
      path: '/batch-get-episode-durations',
      // The list of numbers is optional. Each result carries its episodeNumber, so match results
      // by that number and not by their place in the array.
      body: () => z.object({ seriesId: z.number(), episodeNumbers: z.array(z.number()).optional() }),
      responses: { 200: () => z.array(z.object({ episodeNumber: z.number(), durationMs: z.number() })) },
    },
  },
  { pathPrefix: '/episode-metadata' },
)

export const episodesRouter = c.router(
  {
    upsertLocalization: {
      summary: "Saves an episode's subtitles in one language and orientation",
      method: 'POST',
      path: '/upsert-localization',
      // The request carries the address of the subtitles as a string, not their text. Orientation
      // is required, so each orientation is saved by its own call.
      body: () =>
        z.object({
          seriesId: z.number(),
          episodeNumber: z.number(),
          languageCode: languageCodesSchema,
          subtitlesUrl: z.string(),
          orientation: orientationSchema,
        }),
      responses: {
        // A refusal with a reason also has status 200, so callers must test success before they go
        // on. That test also narrows the type, and reason exists only when success is false.
        200: () =>
          z.discriminatedUnion('success', [
            z.object({ success: z.literal(true) }),
            z.object({ success: z.literal(false), reason: z.string() }),
          ]),
      },
    },
  },
  { pathPrefix: '/episodes' },
)

export const subtitlesRouter = c.router(
  {
    unsplitSubtitles: {
      summary: "Joins the subtitles of a series' episodes into one text",
      method: 'GET',
      path: '/unsplit-subtitles',
      // Either bound can be given without the other. Both answers are plain strings, so the status
      // alone tells subtitles from an error text.
      query: () =>
        z.object({
          seriesId: idParam,
          startEpisodeNumber: idParam.optional(),
          endEpisodeNumber: idParam.optional(),
        }),
      responses: { 200: () => z.string(), 404: () => z.string() },
    },
  },
  { pathPrefix: '/subtitles' },
)
