import type { FastifyInstance } from 'fastify'

const isOfThisMachine = (origin: string) => /^https?:\/\/(localhost|127\.0\.0\.1)(:\d+)?$/.test(origin)

/**
 * Lets the app's page of another service on this machine ask this one, which a tester has chosen in the developer
 * menu, and answers whether it is well.
 */
export function allowLocalPages(server: FastifyInstance) {
  server.addHook('onRequest', async ({ url, method, headers }, reply) => {
    const isHealthCheck = url === '/' && method === 'GET' && !headers.accept?.includes('text/html')
    if (!isHealthCheck && !url.startsWith('/api/')) return
    if (headers.origin && isOfThisMachine(headers.origin)) {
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
