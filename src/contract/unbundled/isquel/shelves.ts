import { z } from 'zod'
import { c } from '../../builder'
import { idText } from '../../values'
import { answers, untyped } from '../answers'
import { columns } from '../derive'
import { seriesShelfWriteSchema, shelfWriteSchema } from './contentSchemas'

const shelfPath = z.object({ shelfId: idText })

export const shelvesRouter = c.router(
  {
    all: {
      summary: 'Gets all shelves, with their series when asked',
      method: 'GET',
      path: '/',
      query: () => z.object({ includeSeries: z.string().optional() }),
      responses: answers.untypedOrFailed,
    },
    create: {
      summary: 'Creates a shelf',
      method: 'POST',
      path: '/',
      body: () => shelfWriteSchema,
      responses: answers.createdOrFailed,
    },
    update: {
      summary: 'Changes a shelf',
      method: 'PUT',
      path: '/:shelfId',
      pathParams: () => shelfPath,
      body: () => shelfWriteSchema.partial(),
      responses: answers.untypedOrFailed,
    },
    setDefaultOrder: {
      summary: 'Sets the default order of all shelves',
      method: 'PUT',
      path: '/set-default-order',
      /** Shelf ids in the wanted order. */
      body: () => z.array(idText),
      responses: { 200: () => z.object({ success: z.boolean() }), 500: untyped },
    },
    setSeries: {
      summary: 'Sets the series of a shelf',
      method: 'PUT',
      path: '/:shelfId/series',
      pathParams: () => shelfPath,
      body: () => z.object({ seriesRefs: z.array(seriesShelfWriteSchema.omit(columns('shelfId'))) }),
      responses: answers.untypedOrFailed,
    },
    seriesInShelf: {
      summary: 'Gets the series of a shelf',
      method: 'GET',
      path: '/:shelfId/series',
      pathParams: () => shelfPath,
      responses: answers.untypedOrFailed,
    },
  },
  { pathPrefix: '/shelf' },
)
