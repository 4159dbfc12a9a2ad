import { existsSync, readdirSync, statSync } from 'node:fs'
import { join } from 'node:path'
import fastifyStatic from '@fastify/static'
import type { FastifyInstance } from 'fastify'
import { passSocketsThrough, passThrough } from './passThrough'

const year = 'public, max-age=31536000, immutable'

const mediaFolder = join(__dirname, 'seed/media')

/** Newest change of the media: it stands in their addresses, which may then be cached for good. */
export function mediaVersion() {
  if (!existsSync(mediaFolder)) return ''
  const names = readdirSync(mediaFolder, { recursive: true }) as string[]
  return Math.max(0, ...names.map((name) => statSync(join(mediaFolder, name)).mtimeMs)).toString(36)
}

/** Pictures, clips and subtitles, with byte ranges. */
export const serveMedia = (server: FastifyInstance) =>
  server.register(fastifyStatic, {
    root: mediaFolder,
    prefix: '/media/',
    decorateReply: false,
    cacheControl: false,
    setHeaders: (reply) => {
      reply.setHeader('cache-control', year)
      // Subtitles are fetched, also by a page that names this machine differently.
      reply.setHeader('access-control-allow-origin', '*')
    },
  })

/** The built web app from a folder, or a development server's. */
export function serveWebApp(server: FastifyInstance, webApp: string) {
  if (/^https?:/.test(webApp)) {
    passThrough(server, webApp, ['/', '/*'])
    return passSocketsThrough(server, webApp)
  }

  server.register(fastifyStatic, {
    root: webApp,
    cacheControl: false,
    preCompressed: true,
    setHeaders: (reply, path) => {
      const isHashed = /[.-][0-9a-f]{32}\./.test(path)
      reply.setHeader('cache-control', isHashed ? year : 'no-cache')
    },
  })
  // The app's own paths are no files: all open the one page.
  server.setNotFoundHandler((request, reply) => {
    const isPage = request.method === 'GET' && request.headers.accept?.includes('text/html')
    return isPage ? reply.sendFile('index.html') : reply.code(404).send({ message: 'Not Found' })
  })
}
