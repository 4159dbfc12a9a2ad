/*
 * Declares two routes that answer with a job token, one for a whole branch and one for chosen
 * episodes.
 */
import { z } from 'zod'
import { c } from '../../builder'
import { orientationSchema } from './values'

/**
 * Audio and video are both on unless switched off: `{ branchId: 1, includeVideo: false }` parses
 * with `includeAudio: true`.
 */
const branchDownload = z.object({
  branchId: z.number(),
  includeAudio: z.boolean().default(true),
  includeVideo: z.boolean().default(true),
})
const jobToken = () => z.object({ jobToken: z.string() })

/** Routes that create tokens for the job service. Each token allows one job to download episodes. */
export const varnithJobsRouter = c.router(
  {
    createBranchDownloadJobToken: {
      summary: 'Lets a job download a whole branch',
      method: 'POST',
      path: '/branch-download',
      body: () => branchDownload,
      responses: { 200: jobToken },
    },
    createRangeDownloadJobToken: {
      summary: 'Lets a job download episodes of a branch in one orientation',
      method: 'POST',
      path: '/selection-download',
      // Extending keeps those defaults and makes the episode list and the orientation required.
      body: () => branchDownload.extend({ episodeIds: z.array(z.number()), orientation: orientationSchema }),
      responses: { 200: jobToken },
    },
  },
  { pathPrefix: '/varnith-jobs' },
)
