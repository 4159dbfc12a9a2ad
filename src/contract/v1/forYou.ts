import { c } from '../builder'
import { listOf, number, object, string, withDefault } from '../readers'
import type { ClientForYouItemGroup } from '../records/forYou'

export const forYouRouter = c.router(
  {
    getForYouItemGroups: {
      method: 'GET',
      path: '/items',
      responses: {
        200: c.type<ClientForYouItemGroup[]>(
          listOf(
            object({
              seriesId: number,
              summary: withDefault(string, ''),
              shareCount: withDefault(number, 0),
              items: listOf(object<ClientForYouItemGroup['items'][number]>({ id: number, videoUrl: string })),
            }),
          ),
        ),
      },
    },
  },
  { pathPrefix: '/for-you' },
)
