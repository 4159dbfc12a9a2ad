import { once } from 'node:events'
import { Agent, type IncomingMessage, request as send } from 'node:http'
import type { FastifyInstance } from 'fastify'

/** Hands requests below the given paths to another server and gives back what it answers. */
export function passThrough(server: FastifyInstance, target: string, paths: string[]) {
  const agent = new Agent({ keepAlive: true })
  server.addHook('onClose', async () => agent.destroy())
  server.register(async (scope) => {
    scope.removeAllContentTypeParsers()
    scope.addContentTypeParser('*', (_request, _payload, done) => done(null))
    for (const path of paths) {
      scope.all(path, async ({ raw }, reply) => {
        const outgoing = send(target + raw.url, { method: raw.method, headers: raw.headers, agent })
        raw.pipe(outgoing)
        const [answer] = (await once(outgoing, 'response')) as [IncomingMessage]
        return reply
          .code(answer.statusCode ?? 502)
          .headers(answer.headers)
          .send(answer)
      })
    }
  })
}
