import { createWriteStream, existsSync, renameSync, type WriteStream } from 'node:fs'
import { join } from 'node:path'
import type { FastifyInstance } from 'fastify'
import { sanitizeUrlForLogging } from '@/analytics/sanitizeUrlForLogging'

export interface LoggedRequest {
  time: string
  method: string
  path: string
  /** The route's place in the contract. */
  route?: string
  status: number
  durationInMs: number
  userId?: string
  headers: Record<string, unknown>
  body?: unknown
}

const secretNames = /authorization|password|token|secret|api-?key|oob-?code|cookie/i

/** Replaces the values of all fields that hold tokens and codes, and those in the addresses of other fields. */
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

/** Tells of every request except those for files; bodies are kept only of requests to the contract's routes. */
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
      body: name && mask(request.body),
    })
  })
}

const personalName = 'user-?id|device-?id|visitor-?id|ad-?id|idf[av]|fbclid|fbpid|e-?mail'
const personalField = new RegExp(`(${personalName})$`, 'i')
const personalPair = new RegExp(`((?:${personalName})=)[^&]*`, 'gi')
/** Looked for from where a word begins: from each letter of a long one it would take minutes. */
const mailAddress = /(?<![^\s"=&?/])[^\s"=&?/]+(?:@|%40)[^\s"&]+/g

/** Who has a device's and its viewer's id can sign in as them. */
const hidePerson = (name: string, value: unknown) => {
  if (personalField.test(name) && value) return '***'
  return typeof value === 'string' ? value.replace(personalPair, '$1***').replace(mailAddress, '***') : value
}

/** The requests of this run in a file, beside those of the last one. Without room for them the service goes on. */
export function openLogFile(folder: string) {
  const file = join(folder, 'requests.log')
  if (existsSync(file)) renameSync(file, join(folder, 'requests-before.log'))
  let stream: WriteStream | undefined
  let isTold = false
  function open() {
    const opened = createWriteStream(file, { flags: 'a' })
    return opened.on('error', ({ message }) => {
      if (stream === opened) stream = undefined
      if (!isTold) console.error(`Requests can't be logged: ${message}`)
      isTold = true
    })
  }
  return {
    write: (entry: LoggedRequest) => {
      stream ??= open()
      stream.write(`${JSON.stringify(entry, hidePerson)}\n`)
    },
    close: () => new Promise<void>((resolve) => (stream ? stream.end(() => resolve()) : resolve())),
  }
}
