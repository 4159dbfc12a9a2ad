/*
 * Declares the routes for cast members under the /cast prefix, with the schemas for their input
 * and responses. The schemas for creating and updating derive from the database table, while the
 * upload has its own format, which names series by slug instead of by id.
 */
import { z } from 'zod'
import { c } from '../../builder'
import { castMemberInsert, castMemberSelect } from '../../database/cast'
import { idParam, seriesPathParams } from '../../values'
import { columns } from '../derive'
import { responses } from '../responses'
import { filterQuery, pageHeader } from './values'

/** Cast members that the content tool has read from a CSV file. */
export const UploadCastBody = z.array(
  z.object({
    firstName: z.string(),
    lastName: z.string(),
    roles: z.array(z.string()),
    /** Slugs of the series in which the cast member plays. */
    slugs: z.array(z.string()),
    gender: z.enum(['Male', 'Female']),
    imdbHandle: z.string().optional(),
    socials: z.string().optional(),
    description: z.string().optional(),
  }),
)

export const castRouter = c.router(
  {
    all: {
      summary: 'Gets one page of cast members',
      method: 'GET',
      path: '/',
      // The filter is in the query, but the page is in a header, so a caller needs both to move
      // through a filtered list.
      query: () => filterQuery,
      headers: () => pageHeader,
      responses: responses.untyped,
    },
    create: {
      summary: 'Creates a cast member',
      method: 'POST',
      path: '/',
      body: () => castMemberInsert,
      responses: responses.created,
    },
    update: {
      summary: "Replaces a cast member's data",
      method: 'PUT',
      path: '/:castMemberId',
      pathParams: () => z.object({ castMemberId: idParam }),
      // The helper returns { createdAt: true, updatedAt: true, deletedAt: true }, the form that
      // omit expects, so these three columns aren't part of the body.
      body: () => castMemberSelect.omit(columns('createdAt', 'updatedAt', 'deletedAt')),
      responses: responses.untyped,
    },
    upload: {
      summary: 'Loads cast members and their series',
      method: 'POST',
      path: '/upload',
      // The body is the array itself, and one invalid entry, such as a gender of 'male' in lower
      // case, rejects the whole upload.
      body: () => UploadCastBody,
      responses: responses.ok,
    },
    getCastInSeries: {
      summary: 'Gets the cast of a series',
      method: 'GET',
      path: '/get-cast/:seriesId',
      pathParams: () => seriesPathParams,
      responses: responses.untyped,
    },
  },
  { pathPrefix: '/cast' },
)
