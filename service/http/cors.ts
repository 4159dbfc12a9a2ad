import type { FastifyInstance } from 'fastify'

const isLocalOrigin = (origin: string) => /^https?:\/\/(localhost|127\.0\.0\.1)(:\d+)?$/.test(origin)

/**
 * Allows requests from pages that another local service has served, and adds a health check. The developer menu needs
 * both to connect the running app to another service.
 */
export function allowLocalOrigins(server: FastifyInstance) {
  server.addHook('onRequest', async ({ url, method, headers }, reply) => {
    const isHealthCheck = url === '/' && method === 'GET' && !headers.accept?.includes('text/html')
    if (!isHealthCheck && !url.startsWith('/api/')) return
    if (headers.origin && isLocalOrigin(headers.origin)) {
      reply.header('access-control-allow-origin', headers.origin)
      if (method === 'OPTIONS') {
        return reply
          .code(204)
          .header('access-control-allow-methods', '*')
          .header('access-control-allow-headers', headers['access-control-request-headers'])
          .send()
      }
    }
    if (isHealthCheck) return reply.send({ isWell: true })
  })
}
