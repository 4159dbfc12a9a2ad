import type { FastifyInstance } from 'fastify'
import {
  type AnalyticsEvent,
  type AnalyticsVisitRequest,
  analyticsEventBatchRequestSchema,
  analyticsVisitRequestSchema,
} from '@/contract/analytics'
import { consentCenter } from './consentCenter'
import type { Flags } from './flags'

/** The analytics that the app has sent since the service was started. */
export interface AnalyticsLog {
  visits: AnalyticsVisitRequest['visit'][]
  events: AnalyticsEvent[]
}

/**
 * Serves replacements for the outside services for flags, analytics, consent and the CRM's messages. Tests pass
 * `analyticsLog` to read the events that the app has sent.
 */
export function serveOtherServices(server: FastifyInstance, flags: Flags, analyticsLog?: AnalyticsLog) {
  server.addHook('onRequest', async (_request, reply) => {
    reply.header('cache-control', 'no-store')
  })

  server.get('/api/frontend', () => ({ toggles: flags.toToggles() }))
  server.post('/api/frontend/client/metrics', (_request, reply) => reply.code(202).send())

  server.post('/api/1/ahoy/visits', (request, reply) => {
    const result = analyticsVisitRequestSchema.safeParse(request.body)
    if (!result.success) return reply.code(400).send({ message: result.error.message })
    analyticsLog?.visits.push(result.data.visit)
    return reply.code(201).send({})
  })
  server.post('/api/1/ahoy/events_batch', (request, reply) => {
    const result = analyticsEventBatchRequestSchema.safeParse(request.body)
    if (!result.success) return reply.code(400).send({ message: result.error.message })
    analyticsLog?.events.push(...result.data.events)
    return reply.code(201).send({})
  })

  server.get('/api/consent', () => consentCenter)
  server.get('/api/inApp/getMessages', () => ({ inAppMessages: [] }))
  server.post('/api/events/:name', () => ({ code: 'Success' }))
}
