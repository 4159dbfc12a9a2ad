import { once } from 'node:events'
import { Agent, type IncomingMessage, request as send } from 'node:http'
import { connect } from 'node:net'
import type { FastifyInstance } from 'fastify'

/** Hands requests below the given paths to another server and gives back what it answers. */
export function passThrough(server: FastifyInstance, target: string, paths: string[], moreHeaders = {}) {
  // Let go of well before the other side closes them: a request that meets the closing would be lost.
  const agent = new Agent({ keepAlive: true, timeout: 2000 })
  server.addHook('onClose', async () => agent.destroy())
  server.register(async (scope) => {
    scope.removeAllContentTypeParsers()
    scope.addContentTypeParser('*', (_request, _payload, done) => done(null))
    for (const path of paths) {
      scope.all(path, async ({ raw }, reply) => {
        const headers = { ...raw.headers, ...moreHeaders }
        const outgoing = send(target + raw.url, { method: raw.method, headers, agent })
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

/** The same for sockets, through which a development server tells the page what has changed. */
export function passSocketsThrough(server: FastifyInstance, target: string) {
  const { hostname, port } = new URL(target)
  server.server.on('upgrade', ({ method, url, rawHeaders }, socket, head) => {
    const headers = rawHeaders.map((text, index) => (index % 2 ? `${text}\r\n` : `${text}: `)).join('')
    const outgoing = connect(Number(port), hostname, () => {
      outgoing.write(`${method} ${url} HTTP/1.1\r\n${headers}\r\n`)
      outgoing.write(head)
      outgoing.pipe(socket).pipe(outgoing)
    })
    outgoing.on('error', () => socket.destroy())
    socket.on('error', () => outgoing.destroy())
  })
}
