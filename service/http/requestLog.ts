import { createWriteStream, existsSync, renameSync, type WriteStream } from 'node:fs'
import { join } from 'node:path'
import type { FastifyInstance } from 'fastify'
import { sanitizeUrlForLogging } from '@/analytics/sanitizeUrlForLogging'

export interface LoggedRequest {
  time: string
  method: string
  path: string
  /** The route's name, such as `v5.series.episode.unlock`. */
  route?: string
  status: number
  durationInMs: number
  userId?: string
  headers: Record<string, unknown>
  body?: Record<string, unknown>
}

const secretNames = /authorization|password|token|secret|api-?key|oob-?code|cookie/i

/** Masks tokens, codes and passwords, both in their own fields and in URLs. */
function mask(value: unknown): unknown {
  if (typeof value === 'string') return sanitizeUrlForLogging(value)
  if (Array.isArray(value)) return value.map(mask)
  if (!value || typeof value !== 'object') return value
  return Object.fromEntries(
    Object.entries(value).map(([name, member]) => [
      name,
      secretNames.test(name) && member ? '***' : mask(member),
    ]),
  )
}

function maskPath(url: string) {
  const [path = '', query] = url.split('?')
  const values = mask(Object.fromEntries(new URLSearchParams(query))) as Record<string, string>
  return query ? `${path}?${new URLSearchParams(values)}` : path
}

/** Calls `write` for each API request. */
export function logRequests(server: FastifyInstance, write: (entry: LoggedRequest) => void) {
  server.addHook('onResponse', async (request, reply) => {
    const { name } = request.routeOptions.config
    if (!request.url.startsWith('/api/')) return
    write({
      time: new Date().toISOString(),
      method: request.method,
      path: maskPath(request.url),
      route: name,
      status: reply.statusCode,
      durationInMs: Math.round(reply.elapsedTime),
      userId: request.viewer?.id,
      headers: mask(request.headers) as Record<string, unknown>,
      body: name ? (mask(request.body) as LoggedRequest['body']) : undefined,
    })
  })
}

const personalName = 'user-?id|device-?id|visitor-?id|ad-?id|idf[av]|fbclid|fbpid|e-?mail'
const personalField = new RegExp(`(${personalName})$`, 'i')
const personalPair = new RegExp(`((?:${personalName})=)[^&]*`, 'gi')
/** The lookbehind only allows matches at the start of a word. Without it, searching a very long word takes minutes. */
const emailAddress = /(?<![^\s"=&?/])[^\s"=&?/]+(?:@|%40)[^\s"&]+/g

/** Masks e-mail addresses and ids. With the ids of a device and its viewer, anybody could sign in as that viewer. */
const maskPersonalData = (name: string, value: unknown) => {
  if (personalField.test(name) && value) return '***'
  return typeof value === 'string' ? value.replace(personalPair, '$1***').replace(emailAddress, '***') : value
}

/** Writes requests to `requests.log`, and renames the log of the previous launch to `requests-before.log`. */
export function openLogFile(folder: string) {
  const file = join(folder, 'requests.log')
  if (existsSync(file)) renameSync(file, join(folder, 'requests-before.log'))
  let stream: WriteStream | undefined
  let hasReportedError = false
  function open() {
    const opened = createWriteStream(file, { flags: 'a' })
    return opened.on('error', ({ message }) => {
      // For example, the disk is full. Keep the service running, and open the file again for the next request.
      if (stream === opened) stream = undefined
      if (!hasReportedError) console.error(`Can't write the request log: ${message}`)
      hasReportedError = true
    })
  }
  return {
    write: (entry: LoggedRequest) => {
      stream ??= open()
      stream.write(`${JSON.stringify(entry, maskPersonalData)}\n`)
    },
    close: () => new Promise<void>((resolve) => (stream ? stream.end(() => resolve()) : resolve())),
  }
}
