import { z } from 'zod'
import { c } from '../../builder'
import { tagInsert, tagKinds, tagLocalizationInsert, tagSelect } from '../../database/tags'
import { idText, notNegative, seriesPath } from '../../values'
import { answers } from '../answers'
import { columns, perLanguage } from '../derive'
import { filterQuery, pageHeader } from './values'

const tagPath = z.object({ tagId: idText })

/** From the rows of a CSV file. */
export const UploadTagsBody = z.object({
  /** Each with its name in every language. */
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
      headers: () => pageHeader,
      responses: answers.untyped,
    },
    create: {
      summary: 'Creates a tag with its names',
      method: 'POST',
      path: '/',
      body: () =>
        z.object({ tag: tagInsert, locales: z.array(tagLocalizationInsert.omit(columns('tagId'))) }),
      responses: answers.created,
    },
    update: {
      summary: 'Changes a tag and its names',
      method: 'PUT',
      path: '/:tagId',
      pathParams: () => tagPath,
      body: () =>
        z.object({
          tag: tagSelect.omit(columns('createdAt', 'updatedAt', 'deletedAt')),
          locales: z.array(tagLocalizationInsert),
        }),
      responses: answers.untyped,
    },
    upload: {
      summary: 'Loads tags and the series that carry them',
      method: 'POST',
      path: '/upload',
      body: () => UploadTagsBody,
      responses: answers.untyped,
    },
    getTagsInSeries: {
      summary: 'Gets the tags of a series',
      method: 'GET',
      path: '/get-tags/:seriesId',
      pathParams: () => seriesPath,
      responses: answers.untyped,
    },
    getSeriesForTag: {
      summary: 'Gets the series that carry a tag',
      method: 'GET',
      path: '/:tagId/series',
      pathParams: () => tagPath,
      responses: answers.untyped,
    },
    updateSeriesForTag: {
      summary: 'Sets the series that carry a tag',
      method: 'PUT',
      path: '/:tagId/series',
      pathParams: () => tagPath,
      body: () => z.object({ seriesIds: z.array(notNegative) }),
      responses: answers.ok,
    },
  },
  { pathPrefix: '/tags' },
)
