/*
 * Declares the contract of two routes under /content-promotion. The PUT works on one promoted
 * list, picked by the language, user type and platform in its path, and carries the new content in
 * its body. The GET takes no parameters and so is not narrowed to one list.
 */
import { z } from 'zod'
import { c } from '../../builder'
import { promotedForUserTypeValues } from '../../constants'
import { contentPlatform, language } from '../../values'
import { responses } from '../responses'

export const contentPromotionRouter = c.router(
  {
    setPromotedSeriesListByLanguageAndUserType: {
      summary: 'Replaces the promoted series of a language, user type and platform',
      method: 'PUT',
      path: '/language/:language/promoted-for-users/:promotedForUserType/promoted-for-platform/:promotedForPlatformType',
      // The keys must match the three placeholders in the path by name.
      pathParams: () =>
        z.object({
          language,
          promotedForUserType: z.enum(promotedForUserTypeValues),
          promotedForPlatformType: contentPlatform,
        }),
      // Carries the whole list, since the route replaces what was there. An empty array passes the
      // schema. Entries hold no position field, so array order is the only order a caller can
      // express.
      body: () => z.array(z.object({ seriesId: z.number() })),
      responses: responses.ok,
    },
    getAllPromotedSeries: {
      summary: 'Gets the promoted series of all languages',
      method: 'GET',
      path: '/promoted',
      responses: responses.untyped,
    },
  },
  { pathPrefix: '/content-promotion' },
)
