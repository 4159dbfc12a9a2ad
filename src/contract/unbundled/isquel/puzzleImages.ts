/*
 * Declares the routes under /puzzle-images that list images by page, add them and take them out of
 * use, singly or in bulk. No route here deletes an image.
 */
import { z } from 'zod'
import { c } from '../../builder'
import { message, responses, untyped } from '../responses'

export const puzzleImagesRouter = c.router(
  {
    list: {
      summary: 'Gets one page of puzzle images',
      method: 'GET',
      path: '/',
      // Text such as "2" is coerced to a number. A default steps in before coercion, so an absent
      // parameter gives page 1 or limit 50 instead of failing as NaN. A limit of 101 is refused,
      // not cut to 100.
      query: () =>
        z.object({
          page: z.coerce.number<number>().min(1).default(1),
          limit: z.coerce.number<number>().min(1).max(100).default(50),
        }),
      responses: responses.untyped,
    },
    create: {
      summary: 'Adds puzzle images',
      method: 'POST',
      path: '/',
      // Takes 1 to 50 addresses. One invalid entry fails the whole request.
      body: () => z.object({ imageUrls: z.array(z.url()).min(1).max(50) }),
      responses: responses.created,
    },
    deactivate: {
      summary: 'Takes one image out of use',
      method: 'PATCH',
      path: '/:id/deactivate',
      pathParams: () => z.object({ id: z.uuid() }),
      // Accepts an empty object or no body at all, as the path says everything.
      body: () => z.object({}).optional(),
      responses: { 200: untyped, 404: message },
    },
    bulkDeactivate: {
      summary: 'Takes images out of use and counts them',
      method: 'POST',
      path: '/bulk-deactivate',
      // The answer is a count and does not say which ids were affected.
      body: () => z.object({ ids: z.array(z.uuid()).min(1).max(100) }),
      responses: { 200: () => z.object({ deactivated: z.number() }) },
    },
  },
  { pathPrefix: '/puzzle-images' },
)
