import { createHmac, randomBytes } from 'node:crypto'
import { existsSync, readdirSync, readFileSync, statSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import fastifyStatic from '@fastify/static'
import type { FastifyInstance } from 'fastify'
import { writeSubtitles } from '../seed/dialogues'
import { HttpError } from './httpError'

/** If the app is open at `127.0.0.1` instead of `localhost`, browsers need the CORS header to load media. */
const mediaHeaders = {
  'cache-control': 'public, max-age=31536000, immutable',
  'access-control-allow-origin': '*',
}

const seedFolder = join(__dirname, '../seed')
const mediaFolder = join(seedFolder, 'media')

/** Returns a version that changes with the seed's files. Because URLs contain it, browsers can cache media forever. */
function getMediaVersion() {
  const names = readdirSync(seedFolder, { recursive: true }) as string[]
  return Math.max(0, ...names.map((name) => statSync(join(seedFolder, name)).mtimeMs)).toString(36)
}

/** Reads the secret that signs the URLs of clips. It is stored, so that these URLs stay valid after a restart. */
function readSecret(dataFolder?: string) {
  const file = dataFolder && join(dataFolder, 'clip-secret')
  const stored = file && existsSync(file) ? readFileSync(file) : undefined
  if (stored?.length === 32) return stored
  const secret = randomBytes(32)
  if (file) writeFileSync(file, secret, { mode: 0o600 })
  return secret
}

/** Signs the paths of clips. Otherwise viewers could guess the URL of a locked episode from that of a free one. */
export function createClipSigner(dataFolder?: string) {
  const secret = readSecret(dataFolder)
  return (path: string) => createHmac('sha256', secret).update(path).digest('base64url').slice(0, 22)
}
type ClipSigner = ReturnType<typeof createClipSigner>

const isPublic = (path: string) => /\.(webp|srt)$/.test(path)

/** Returns a function that converts the path of a picture, clip or subtitles file to its full URL. */
export function createMediaUrls(url: string, sign: ClipSigner) {
  const version = getMediaVersion()
  return (path: string) => `${url}${path}?v=${version}${isPublic(path) ? '' : `&key=${sign(path)}`}`
}

/** Generates subtitles for each request, instead of storing hundreds of files. */
export const serveSubtitles = (server: FastifyInstance) =>
  server.get('/media/:slug/:language/scene-:scene.srt', (request, reply) => {
    const { slug, language, scene } = request.params as { slug: string; language: string; scene: string }
    const subtitles = writeSubtitles(slug, language, Number(scene))
    if (!subtitles) return reply.code(404).send({ message: 'Not Found' })
    return reply.headers(mediaHeaders).type('application/x-subrip; charset=utf-8').send(subtitles)
  })

/** Serves pictures and clips. If `sign` is missing, the URLs of clips need no signature. */
export const serveMedia = (server: FastifyInstance, prefix: string, sign?: ClipSigner) =>
  server.register(async (scope) => {
    scope.addHook('onRequest', async ({ params, query }) => {
      const path = prefix + (params as { '*': string })['*']
      if (!sign || isPublic(path) || (query as { key?: string }).key === sign(path)) return
      throw new HttpError(403, "This URL isn't signed. Use the one in the episode's playlist.")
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
