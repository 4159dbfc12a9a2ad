import type { FastifyInstance } from 'fastify'
import {
  type AnalyticsEvent,
  type AnalyticsVisitRequest,
  analyticsEventBatchRequestSchema,
  analyticsVisitRequestSchema,
} from '@/contract/analytics'
import { consentCenter } from './consentCenter'
import type { Flags } from './flags'

/** What the app has told the analytics service in this run. */
export interface Tracked {
  visits: AnalyticsVisitRequest['visit'][]
  events: AnalyticsEvent[]
}

/** The other services that the app talks to: flags, analytics, consent and the CRM's messages. Events are kept for tests. */
export function serveNeighbours(server: FastifyInstance, flags: Flags, tracked?: Tracked) {
  server.addHook('onRequest', async (_request, reply) => {
    reply.header('cache-control', 'no-store')
  })

  server.get('/api/frontend', () => ({ toggles: flags.toToggles() }))
  server.post('/api/frontend/client/metrics', (_request, reply) => reply.code(202).send())

  server.post('/api/1/ahoy/visits', (request, reply) => {
    const result = analyticsVisitRequestSchema.safeParse(request.body)
    if (!result.success) return reply.code(400).send({ message: result.error.message })
    tracked?.visits.push(result.data.visit)
    return reply.code(201).send({})
  })
  server.post('/api/1/ahoy/events_batch', (request, reply) => {
    const result = analyticsEventBatchRequestSchema.safeParse(request.body)
    if (!result.success) return reply.code(400).send({ message: result.error.message })
    tracked?.events.push(...result.data.events)
    return reply.code(201).send({})
  })

  server.get('/api/consent', () => consentCenter)
  server.get('/api/inApp/getMessages', () => ({ inAppMessages: [] }))
  server.post('/api/events/:name', () => ({ code: 'Success' }))
}
