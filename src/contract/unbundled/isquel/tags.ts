/*
 * Declares the routes that page through tags, write them with their localized names, load them in
 * bulk and link them to series. Single writes take a tag and its `locales` side by side, while an
 * upload carries one flat object per tag and refers to series by slug. The link between tags and
 * series can be read from both ends but is set here from the tag's end.
 */
import { z } from 'zod'
import { c } from '../../builder'
import { tagInsert, tagKinds, tagLocalizationInsert, tagSelect } from '../../database/tags'
import { idParam, nonNegative, seriesPathParams } from '../../values'
import { columns, perLanguage } from '../derive'
import { responses } from '../responses'
import { filterQuery, pageHeader } from './values'

const tagPath = z.object({ tagId: idParam })

/** Tags that the content tool has read from a CSV file. */
export const UploadTagsBody = z.object({
  /** Each tag has its name in all languages. */
  tags: z.array(
    z.strictObject({ tagKind: z.enum(tagKinds.enumValues).optional(), ...perLanguage(z.string()) }),
  ),
  tagSeries: z.array(z.object({ slug: z.string(), tags: z.array(z.string()) })),
  mode: z.enum(['append', 'replace']).default('replace'),
})

export const tagsRouter = c.router(
  {
    all: {
      summary: 'Gets one page of tags',
      method: 'GET',
      path: '/',
      query: () => filterQuery,
      // The page number travels in a header, not in the query. Header text is coerced, so '2'
      // becomes 2, and a missing header stays undefined.
      headers: () => pageHeader,
      responses: responses.untyped,
    },
    create: {
      summary: 'Creates a tag with its names',
      method: 'POST',
      path: '/',
      // The new tag has no id yet, so its names are sent without `tagId`.
      body: () =>
        z.object({ tag: tagInsert, locales: z.array(tagLocalizationInsert.omit(columns('tagId'))) }),
      responses: responses.created,
    },
    update: {
      summary: 'Changes a tag and its names',
      method: 'PUT',
      path: '/:tagId',
      pathParams: () => tagPath,
      // Unlike on creation, the names keep their `tagId` field.
      body: () =>
        z.object({
          tag: tagSelect.omit(columns('createdAt', 'updatedAt', 'deletedAt')),
          locales: z.array(tagLocalizationInsert),
        }),
      responses: responses.untyped,
    },
    upload: {
      summary: 'Loads tags and the series that carry them',
      method: 'POST',
      path: '/upload',
      // Tags are strict objects: a missing language or an extra key such as `slug` fails the whole
      // upload. Without a `mode`, the parsed body says 'replace'.
      body: () => UploadTagsBody,
      responses: responses.untyped,
    },
    getTagsInSeries: {
      summary: 'Gets the tags of a series',
      method: 'GET',
      path: '/get-tags/:seriesId',
      pathParams: () => seriesPathParams,
      responses: responses.untyped,
    },
    getSeriesForTag: {
      summary: 'Gets the series that carry a tag',
      method: 'GET',
      path: '/:tagId/series',
      pathParams: () => tagPath,
      responses: responses.untyped,
    },
    updateSeriesForTag: {
      summary: 'Sets the series that carry a tag',
      method: 'PUT',
      path: '/:tagId/series',
      pathParams: () => tagPath,
      body: () => z.object({ seriesIds: z.array(nonNegative) }),
      responses: responses.ok,
    },
  },
  { pathPrefix: '/tags' },
)
