import type { FastifyInstance, FastifyReply, FastifyRequest } from 'fastify'
import type { z } from 'zod'
import { appRouter } from '@/contract/appRouter'
import {
  type InputOf,
  type LazySchema,
  listRoutes,
  type MountedRoute,
  type OutputOf,
  type Route,
  type Router,
  type TypeOnly,
} from '@/contract/builder'
import { DEV_PASSWORD_HEADER } from '@/contract/constants'
import { DEFAULT_LANGUAGE, isLanguageCode, type LanguageCode } from '@/contract/languages'
import { HttpError } from './http/httpError'
import type { Service, Viewer } from './service'
import { authenticate } from './viewers/authenticate'

type Join<Outer extends string, Name extends string> = Outer extends '' ? Name : `${Outer}.${Name}`
type MembersOf<N> = N extends Router<infer R> ? R : N

type NamesIn<N, Outer extends string = ''> = N extends Route
  ? Outer
  : { [K in keyof MembersOf<N> & string]: NamesIn<MembersOf<N>[K], Join<Outer, K>> }[keyof MembersOf<N> &
      string]

type RouteAt<N, Name extends string> = Name extends `${infer Head}.${infer Rest}`
  ? RouteAt<MembersOf<N>[Head & keyof MembersOf<N>], Rest>
  : MembersOf<N>[Name & keyof MembersOf<N>]

/** A route's name, such as `v5.series.episode.unlock`. */
export type RouteName = NamesIn<typeof appRouter>

type Shaped<R, Field extends string> = R extends { [F in Field]: infer S } ? OutputOf<S> : undefined

/** A validated request, as the route's handler gets it. */
export interface Call<N extends RouteName = RouteName> {
  params: Shaped<RouteAt<typeof appRouter, N>, 'pathParams'>
  query: Shaped<RouteAt<typeof appRouter, N>, 'query'>
  body: Shaped<RouteAt<typeof appRouter, N>, 'body'>
  /** The viewer who sent the request. Public routes have none, because they need no ID token. */
  viewer: RouteAt<typeof appRouter, N> extends { isPublic: true } ? undefined : Viewer
  /** From the query or, if it has no language, from the `language` header. */
  language: LanguageCode
  /** The `device-id` header, or an empty string. Don't trust it: any client can send any id. */
  deviceId: string
  appVersion: string | undefined
  /** True if the request has a header with the correct developer code. */
  isDeveloper: boolean
  request: FastifyRequest
}

type ResponseOf<R> = R extends Route
  ? {
      [S in keyof R['responses'] & number]: {
        status: S
        body: InputOf<R['responses'][S]>
        headers?: Record<string, string>
      }
    }[keyof R['responses'] & number]
  : never

export type Handler<N extends RouteName> = (
  call: Call<N>,
  service: Service,
) => Promise<ResponseOf<RouteAt<typeof appRouter, N>>> | ResponseOf<RouteAt<typeof appRouter, N>>

/** Handlers by route name. Each file in `routes/` exports the handlers of one topic. */
export type Handlers = { [N in RouteName]?: Handler<N> }

/** A handler without its route's types, because `serveContract` looks handlers up by name. */
type AnyHandler = (
  call: object,
  service: Service,
) => Promise<{ status: number; body?: unknown; headers?: Record<string, string> }>

/**
 * `src/contract` creates schemas in functions. The app never calls them, so that it can start without loading zod.
 * This cache stores the schemas that these functions return.
 */
const schemas = new Map<unknown, z.ZodType>()

function validate(shape: LazySchema | TypeOnly<unknown> | undefined, value: unknown, where: string) {
  if (typeof shape !== 'function') return value
  const schema = schemas.get(shape) ?? shape()
  schemas.set(shape, schema)
  const result = schema.safeParse(value)
  if (result.success) return result.data
  const errors = result.error.issues.map((issue) => `${[where, ...issue.path].join('.')}: ${issue.message}`)
  throw new HttpError(400, errors.join('; '))
}

const readUserId = (part: unknown) => (part as { userId?: unknown } | undefined)?.userId

async function handleCall(
  service: Service,
  handler: AnyHandler,
  { route, baseHeaders }: MountedRoute,
  request: FastifyRequest,
  reply: FastifyReply,
) {
  for (const schema of [...baseHeaders, route.headers]) validate(schema, request.headers, 'headers')
  const params = validate(route.pathParams, request.params, 'path')
  const query = validate(route.query, request.query, 'query')
  const body = validate(route.body, request.body, 'body')
  const { viewer } = request
  if (viewer && [query, body].some((part) => ![undefined, viewer.id].includes(readUserId(part) as string))) {
    throw new HttpError(403, 'The user id in the request differs from the one in its ID token.')
  }

  const language = (query as { language?: string } | undefined)?.language ?? request.headers.language
  const call = {
    params,
    query,
    body,
    viewer,
    language: isLanguageCode(language) ? language : DEFAULT_LANGUAGE,
    deviceId: String(request.headers['device-id'] ?? ''),
    appVersion: request.headers['app-version']?.toString(),
    isDeveloper: await service.isDeveloperCode(request.headers[DEV_PASSWORD_HEADER]),
    request,
  }
  const result = await service.deletions.run(request, async () => handler(call, service))
  reply.code(result.status).headers(result.headers ?? {})
  // Fastify would send a string as plain text instead of JSON.
  return result.body === undefined
    ? reply.send()
    : reply.type('application/json').send(JSON.stringify(result.body))
}

/**
 * Registers every route of the contract, even those without a handler, which respond with 501. Otherwise a request for
 * `/series/episodes` would call the handler of `/series/:seriesId`.
 */
export function serveContract(server: FastifyInstance, service: Service, handlers: Handlers) {
  const byName = handlers as Record<string, AnyHandler | undefined>
  for (const mounted of listRoutes(appRouter)) {
    const { name, path, route } = mounted
    const handler = byName[name]
    server.route({
      method: route.method,
      url: path,
      config: { name },
      onRequest: async (request, reply) => {
        reply.header('cache-control', 'no-store')
        if (!route.isPublic) request.viewer = await authenticate(service, request.headers.authorization)
      },
      handler: (request, reply) => {
        if (!handler) throw new HttpError(501, `The local service has no handler for ${name}.`)
        return handleCall(service, handler, mounted, request, reply)
      },
    })
  }
}

declare module 'fastify' {
  interface FastifyRequest {
    viewer: Viewer | undefined
  }
  interface FastifyContextConfig {
    /** The route's name, such as `v5.series.episode.unlock`. */
    name?: string
  }
}
