/*
 * Declares operator routes for listing users, watching the queue and sending push notifications. A
 * mass push is requested through one route, and a separate route without a body sends what has
 * come due.
 */
import { z } from 'zod'
import { c } from '../../builder'
import { responses, untyped } from '../responses'
import { PushNotificationPayload } from './pushNotification'
import { pageHeader } from './values'

/**
 * The three bodies are all unknown to the type checker, so a caller can tell success from refusal
 * only by the status.
 */
const untypedOrRefused = { 200: untyped, 400: untyped, 404: untyped }

export const usersRouter = c.router(
  {
    all: {
      summary: 'Gets one page of users',
      method: 'GET',
      path: '/',
      headers: () => pageHeader,
      responses: untypedOrRefused,
    },
    queueStatus: {
      summary: "Gets the status of the service's queue",
      method: 'GET',
      path: '/queue-status',
      responses: responses.untyped,
    },
    pushNotificationGroups: {
      summary: 'Gets one page of push notification groups',
      method: 'GET',
      path: '/push-notification-groups',
      // Here the page is a query parameter, unlike the header in `all`; '3' is coerced to 3.
      query: () => z.object({ filter: z.string().optional(), page: z.coerce.number<number>().optional() }),
      responses: responses.untyped,
    },
    massPush: {
      summary: 'Sends a push notification to all users or to one, now or at a set time',
      method: 'POST',
      path: '/mass-push',
      body: () => PushNotificationPayload,
      responses: untypedOrRefused,
    },
    scheduledMassPush: {
      summary: 'Sends the next part of the push notifications that are due',
      method: 'POST',
      path: '/scheduled-mass-push',
      body: c.noBody(),
      responses: { 200: 'ok' },
    },
  },
  { pathPrefix: '/user' },
)
