import { z } from 'zod'
import { c } from '../../builder'
import { promotedForUserTypeValues } from '../../constants'
import { contentPlatform, language } from '../../values'
import { answers } from '../answers'

export const contentPromotionRouter = c.router(
  {
    setPromotedSeriesListByLanguageAndUserType: {
      summary: 'Replaces the promoted series of a language, user type and platform',
      method: 'PUT',
      path: '/language/:language/promoted-for-users/:promotedForUserType/promoted-for-platform/:promotedForPlatformType',
      pathParams: () =>
        z.object({
          language,
          promotedForUserType: z.enum(promotedForUserTypeValues),
          promotedForPlatformType: contentPlatform,
        }),
      body: () => z.array(z.object({ seriesId: z.number() })),
      responses: answers.ok,
    },
    getAllPromotedSeries: {
      summary: 'Gets the promoted series of all languages',
      method: 'GET',
      path: '/promoted',
      responses: answers.untyped,
    },
  },
  { pathPrefix: '/content-promotion' },
)
