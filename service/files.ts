import { createHmac, randomBytes } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import fastifyStatic from '@fastify/static'
import type { FastifyInstance } from 'fastify'
import { passSocketsThrough, passThrough } from './passThrough'
import { Refusal } from './refusal'
import { writeSubtitles } from './seed/dialogues'

const year = 'public, max-age=31536000, immutable'
const week = 'public, max-age=604800'

/** Some are fetched, also by a page that names this machine differently. */
const mediaHeaders = { 'cache-control': year, 'access-control-allow-origin': '*' }

const seedFolder = join(__dirname, 'seed')
const mediaFolder = join(seedFolder, 'media')

/** Newest change of the media and their words: it stands in their addresses, which may then be cached for good. */
function mediaVersion() {
  const names = readdirSync(seedFolder, { recursive: true }) as string[]
  return Math.max(0, ...names.map((name) => statSync(join(seedFolder, name)).mtimeMs)).toString(36)
}

/** Kept with the data, so that an address stays good, in caches too. */
function readSecret(dataFolder?: string) {
  const file = dataFolder && join(dataFolder, 'clip-secret')
  const stored = file && existsSync(file) ? readFileSync(file) : undefined
  if (stored?.length === 32) return stored
  const secret = randomBytes(32)
  if (file) writeFileSync(file, secret, { mode: 0o600 })
  return secret
}

/** Gives the key of a clip, without which its address doesn't open: one that is free must not lead to a locked one. */
export function createClipKeys(dataFolder?: string) {
  const secret = readSecret(dataFolder)
  return (path: string) => createHmac('sha256', secret).update(path).digest('base64url').slice(0, 22)
}
type KeyOf = ReturnType<typeof createClipKeys>

const isForAll = (path: string) => /\.(webp|srt)$/.test(path)

/** Completes the path of a medium to the address that viewers get. */
export function createAddresses(url: string, keyOf: KeyOf) {
  const version = mediaVersion()
  return (path: string) => `${url}${path}?v=${version}${isForAll(path) ? '' : `&key=${keyOf(path)}`}`
}

/** Subtitles are written when they are asked for: as files there would be hundreds. */
export const serveSubtitles = (server: FastifyInstance) =>
  server.get('/media/:slug/:language/scene-:scene.srt', (request, reply) => {
    const { slug, language, scene } = request.params as { slug: string; language: string; scene: string }
    const subtitles = writeSubtitles(slug, language, Number(scene))
    if (!subtitles) return reply.code(404).send({ message: 'Not Found' })
    return reply.headers(mediaHeaders).type('application/x-subrip; charset=utf-8').send(subtitles)
  })

/** Pictures and clips, with byte ranges. Without `keyOf` each clip opens. */
export const serveMedia = (server: FastifyInstance, prefix: string, keyOf?: KeyOf) =>
  server.register(async (scope) => {
    scope.addHook('onRequest', async ({ params, query }) => {
      const path = prefix + (params as { '*': string })['*']
      if (!keyOf || isForAll(path) || (query as { key?: string }).key === keyOf(path)) return
      throw new Refusal(403, 'This clip opens with the address that its episode names.')
    })
    scope.register(fastifyStatic, {
      root: mediaFolder,
      prefix,
      decorateReply: false,
      cacheControl: false,
      setHeaders: (reply) => {
        for (const [name, value] of Object.entries(mediaHeaders)) reply.setHeader(name, value)
      },
    })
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
      // Fonts have no hash, as the page names them before the script is there; they hardly ever change.
      const isFont = path.endsWith('.woff2')
      reply.setHeader('cache-control', isHashed ? year : isFont ? week : 'no-cache')
    },
  })
  // The app's own paths are no files: all open the one page.
  server.setNotFoundHandler((request, reply) => {
    const isPage = request.method === 'GET' && request.headers.accept?.includes('text/html')
    return isPage ? reply.sendFile('index.html') : reply.code(404).send({ message: 'Not Found' })
  })
}
