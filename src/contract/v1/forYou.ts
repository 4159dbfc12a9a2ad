import { c } from '../builder'
import { listOf, number, or, record, text } from '../readers'
import type { ClientForYouItemGroup } from '../records/forYou'

export const forYouRouter = c.router(
  {
    getForYouItemGroups: {
      method: 'GET',
      path: '/items',
      responses: {
        200: c.type<ClientForYouItemGroup[]>(
          listOf(
            record({
              seriesId: number,
              summary: or(text, ''),
              shareCount: or(number, 0),
              items: listOf(record<ClientForYouItemGroup['items'][number]>({ id: number, videoUrl: text })),
            }),
          ),
        ),
      },
    },
  },
  { pathPrefix: '/for-you' },
)
