import { once } from 'node:events'
import { Agent, type IncomingMessage, request as send } from 'node:http'
import { connect } from 'node:net'
import type { FastifyInstance } from 'fastify'

/** Forwards requests for the given paths to another server. */
export function proxyRequests(server: FastifyInstance, target: string, paths: string[], extraHeaders = {}) {
  // Close idle connections early. If the target closed one just as a request is sent, the request would fail.
  const agent = new Agent({ keepAlive: true, timeout: 2000 })
  server.addHook('onClose', async () => agent.destroy())
  server.register(async (scope) => {
    scope.removeAllContentTypeParsers()
    scope.addContentTypeParser('*', (_request, _payload, done) => done(null))
    for (const path of paths) {
      scope.all(path, async ({ raw }, reply) => {
        const headers = { ...raw.headers, ...extraHeaders }
        const outgoing = send(target + raw.url, { method: raw.method, headers, agent })
        raw.pipe(outgoing)
        const [response] = (await once(outgoing, 'response')) as [IncomingMessage]
        return reply
          .code(response.statusCode ?? 502)
          .headers(response.headers)
          .send(response)
      })
    }
  })
}

/** Forwards WebSockets, which a development server needs for live reload. */
export function proxyWebSockets(server: FastifyInstance, target: string) {
  const { hostname, port } = new URL(target)
  server.server.on('upgrade', ({ method, url, rawHeaders }, socket, head) => {
    const headers = rawHeaders.map((part, index) => (index % 2 ? `${part}\r\n` : `${part}: `)).join('')
    const outgoing = connect(Number(port), hostname, () => {
      outgoing.write(`${method} ${url} HTTP/1.1\r\n${headers}\r\n`)
      outgoing.write(head)
      outgoing.pipe(socket).pipe(outgoing)
    })
    outgoing.on('error', () => socket.destroy())
    socket.on('error', () => outgoing.destroy())
  })
}
