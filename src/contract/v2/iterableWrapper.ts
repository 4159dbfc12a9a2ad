import { z } from 'zod'
import { c } from '../builder'
import { dataFields, IterableTrackEventSchema } from '../records/iterable'
import { readSuccessResponse, type SuccessResponse } from '../records/successResponse'

export const iterableWrapperRouter = c.router(
  {
    pushUpdateUserData: {
      summary: 'Pushes user data meant to update Qnv Iterable profile. Requests will be queued and processed',
      method: 'POST',
      path: '/update-user',
      body: () => z.object({ dataFields }),
      responses: { 200: c.type<SuccessResponse>(readSuccessResponse) },
    },
    pushTrackEvent: {
      summary: 'Pushes an Iterable event. Requests will be queued and processed',
      method: 'POST',
      path: '/track-event',
      body: () => IterableTrackEventSchema,
      responses: { 200: c.type<SuccessResponse>(readSuccessResponse) },
    },
    pushUpdateUsersData: {
      summary:
        'Pushes many users data meant to update Qnv Iterable profile. Requests will be queued and processed',
      method: 'POST',
      path: '/update-users',
      body: () => z.array(z.object({ userId: z.string(), dataFields })).min(1),
      responses: { 200: c.type<SuccessResponse>(readSuccessResponse) },
    },
  },
  { pathPrefix: '/iterable-wrapper' },
)
