/*
 * Declares the admin routes under /for-you. An item is created from a series slug and gets its
 * video through a separate call that uses the item's id. The read routes list the series that have
 * items and then the items of one series.
 */
import { z } from 'zod'
import { c } from '../../builder'
import { clientForYouItemGroup } from '../../records/forYou'
import { idParam, seriesPathParams } from '../../values'
import { responses } from '../responses'

/**
 * Shared by the routes that act on one existing item.
 */
const itemPath = z.object({ id: idParam })

export const forYouAdminRouter = c.router(
  {
    getListOfSeriesThatHaveForYouItems: {
      summary: 'Gets the series that have For You items',
      method: 'GET',
      path: '/series',
      responses: {
        200: () =>
          z.array(
            z.object({
              seriesId: z.number(),
              seriesSlug: z.string(),
              title: z.string(),
              coverUrl: z.string(),
            }),
          ),
      },
    },
    getForYouItems: {
      summary: 'Gets the For You items of a series',
      method: 'GET',
      path: '/series/:seriesId',
      // Reading goes by series id, while creating goes by slug. The list route returns both for
      // each series.
      pathParams: () => seriesPathParams,
      responses: { 200: () => clientForYouItemGroup.optional() },
    },
    createForYouItem: {
      summary: 'Creates a For You item for a series',
      method: 'POST',
      path: '/items',
      // Takes no video, so the stream has to be set afterwards with addStreamId.
      body: () => z.object({ seriesSlug: z.string() }),
      responses: responses.created,
    },
    addStreamId: {
      summary: 'Gives an item its video',
      method: 'POST',
      path: '/items/:id/stream-url',
      pathParams: () => itemPath,
      // The body holds a stream id, although the path ends in stream-url.
      body: () => z.object({ streamId: z.string() }),
      responses: responses.untyped,
    },
    deleteForYouItem: {
      summary: 'Deletes an item',
      method: 'DELETE',
      path: '/items/:id',
      pathParams: () => itemPath,
      responses: responses.untyped,
    },
  },
  { pathPrefix: '/for-you' },
)
