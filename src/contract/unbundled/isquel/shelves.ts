/*
 * Declares the routes that list, write and order shelves and that read or set the series on them.
 * Routes for one shelf take its id from the path through `shelfPath`, and the write routes build
 * their bodies from the shared content schemas. Except for the new default order, successful
 * answers are untyped, so callers get no checked shape from them.
 */
import { z } from 'zod'
import { c } from '../../builder'
import { idParam } from '../../values'
import { columns } from '../derive'
import { responses, untyped } from '../responses'
import { seriesShelfWriteSchema, shelfWriteSchema } from './contentSchemas'

const shelfPath = z.object({ shelfId: idParam })

export const shelvesRouter = c.router(
  {
    all: {
      summary: 'Gets all shelves, with their series when asked',
      method: 'GET',
      path: '/',
      // This stays text: `includeSeries=false` arrives as the string 'false', which is truthy in a
      // plain check.
      query: () => z.object({ includeSeries: z.string().optional() }),
      responses: responses.untypedOrFailed,
    },
    create: {
      summary: 'Creates a shelf',
      method: 'POST',
      path: '/',
      body: () => shelfWriteSchema,
      responses: responses.createdOrFailed,
    },
    update: {
      summary: 'Changes a shelf',
      method: 'PUT',
      path: '/:shelfId',
      pathParams: () => shelfPath,
      // Making all fields optional lets a client send just what changes; even `{}` passes.
      body: () => shelfWriteSchema.partial(),
      responses: responses.untypedOrFailed,
    },
    setDefaultOrder: {
      summary: 'Sets the default order of all shelves',
      method: 'PUT',
      path: '/set-default-order',
      /** Ids of all shelves in their new order. */
      body: () => z.array(idParam),
      responses: { 200: () => z.object({ success: z.boolean() }), 500: untyped },
    },
    setSeries: {
      summary: 'Sets the series of a shelf',
      method: 'PUT',
      path: '/:shelfId/series',
      pathParams: () => shelfPath,
      // The path already names the shelf, so the entries leave out `shelfId`.
      body: () => z.object({ seriesRefs: z.array(seriesShelfWriteSchema.omit(columns('shelfId'))) }),
      responses: responses.untypedOrFailed,
    },
    seriesInShelf: {
      summary: 'Gets the series of a shelf',
      method: 'GET',
      path: '/:shelfId/series',
      pathParams: () => shelfPath,
      responses: responses.untypedOrFailed,
    },
  },
  { pathPrefix: '/shelf' },
)
