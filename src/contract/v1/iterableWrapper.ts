import { z } from 'zod'
import { c } from '../builder'
import { IterableProfileSchema, IterableTrackEventSchema } from '../records/iterable'
import { accepted } from '../values'

export const iterableWrapperRouter = c.router(
  {
    pushUpdateUserData: {
      summary: 'Pushes user data meant to update Qnv Iterable profile. Requests will be queued and processed',
      method: 'POST',
      path: '/update-user',
      body: () => IterableProfileSchema,
      responses: { 200: () => accepted },
    },
    pushTrackEvent: {
      summary: 'Pushes an Iterable event. Requests will be queued and processed',
      method: 'POST',
      path: '/track-event',
      body: () => IterableTrackEventSchema,
      responses: { 200: () => accepted },
    },
    pushUpdateUsersData: {
      summary:
        'Pushes many users data meant to update Qnv Iterable profile. Requests will be queued and processed',
      method: 'POST',
      path: '/update-users',
      body: () => z.array(IterableProfileSchema).min(1),
      responses: { 200: () => accepted },
    },
  },
  { pathPrefix: '/iterable-wrapper' },
)
