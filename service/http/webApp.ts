import fastifyStatic from '@fastify/static'
import type { FastifyInstance } from 'fastify'
import { proxyRequests, proxyWebSockets } from './proxy'

/** Serves the web app from a folder, or from a development server. */
export function serveWebApp(server: FastifyInstance, folderOrUrl: string) {
  if (/^https?:/.test(folderOrUrl)) {
    proxyRequests(server, folderOrUrl, ['/', '/*'])
    return proxyWebSockets(server, folderOrUrl)
  }

  server.register(fastifyStatic, {
    root: folderOrUrl,
    cacheControl: false,
    preCompressed: true,
    setHeaders: (reply, path) => {
      const hasHashInName = /[.-][0-9a-f]{32}\./.test(path)
      // Font files have no hash in their names, because `index.html` preloads them by name. They hardly ever change.
      const isFont = path.endsWith('.woff2')
      const forever = 'public, max-age=31536000, immutable'
      reply.setHeader(
        'cache-control',
        hasHashInName ? forever : isFont ? 'public, max-age=604800' : 'no-cache',
      )
    },
  })
  // The app's screens have paths, but no files. Return `index.html`, where the app's own router opens the screen.
  server.setNotFoundHandler((request, reply) => {
    const isPage = request.method === 'GET' && request.headers.accept?.includes('text/html')
    return isPage ? reply.sendFile('index.html') : reply.code(404).send({ message: 'Not Found' })
  })
}
