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
import { Refusal } from './refusal'
import type { Service, Viewer } from './service'
import { findViewer } from './viewer'

type Join<Outer extends string, Name extends string> = Outer extends '' ? Name : `${Outer}.${Name}`
type MembersOf<N> = N extends Router<infer R> ? R : N

type NamesIn<N, Outer extends string = ''> = N extends Route
  ? Outer
  : { [K in keyof MembersOf<N> & string]: NamesIn<MembersOf<N>[K], Join<Outer, K>> }[keyof MembersOf<N> &
      string]

type RouteAt<N, Name extends string> = Name extends `${infer Head}.${infer Rest}`
  ? RouteAt<MembersOf<N>[Head & keyof MembersOf<N>], Rest>
  : MembersOf<N>[Name & keyof MembersOf<N>]

/** A route's place in the contract: `v5.series.episode.unlock`. */
export type RouteName = NamesIn<typeof appRouter>

type Shaped<R, Field extends string> = R extends { [F in Field]: infer S } ? OutputOf<S> : undefined

export interface Call<N extends RouteName = RouteName> {
  params: Shaped<RouteAt<typeof appRouter, N>, 'pathParams'>
  query: Shaped<RouteAt<typeof appRouter, N>, 'query'>
  body: Shaped<RouteAt<typeof appRouter, N>, 'body'>
  /** Whom the verified token names. */
  viewer: RouteAt<typeof appRouter, N> extends { isPublic: true } ? undefined : Viewer
  /** Of the query, else of the header. */
  language: LanguageCode
  /** The calling device, by its own account; empty when it names none. */
  deviceId: string
  appVersion: string | undefined
  /** The request carries the developer code. */
  isDeveloper: boolean
  request: FastifyRequest
}

type AnswerOf<R> = R extends Route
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
) => Promise<AnswerOf<RouteAt<typeof appRouter, N>>> | AnswerOf<RouteAt<typeof appRouter, N>>

/** What each file in `routes/` gives a part of: `{…} satisfies Handlers`. */
export type Handlers = { [N in RouteName]?: Handler<N> }

/** What all handlers have in common once their request has been read. */
type AnyHandler = (
  call: object,
  service: Service,
) => Promise<{ status: number; body?: unknown; headers?: Record<string, string> }>

const schemas = new Map<unknown, z.ZodType>()

function read(shape: LazySchema | TypeOnly<unknown> | undefined, value: unknown, where: string) {
  if (typeof shape !== 'function') return value
  const schema = schemas.get(shape) ?? shape()
  schemas.set(shape, schema)
  const result = schema.safeParse(value)
  if (result.success) return result.data
  const faults = result.error.issues.map((issue) => `${[where, ...issue.path].join('.')}: ${issue.message}`)
  throw new Refusal(400, faults.join('; '))
}

const namedUser = (part: unknown) => (part as { userId?: unknown } | undefined)?.userId

async function answer(
  service: Service,
  handler: AnyHandler,
  { route, baseHeaders }: MountedRoute,
  request: FastifyRequest,
  reply: FastifyReply,
) {
  for (const schema of [...baseHeaders, route.headers]) read(schema, request.headers, 'headers')
  const params = read(route.pathParams, request.params, 'path')
  const query = read(route.query, request.query, 'query')
  const body = read(route.body, request.body, 'body')
  const { viewer } = request
  if (viewer && [query, body].some((part) => ![undefined, viewer.id].includes(namedUser(part) as string))) {
    throw new Refusal(403, 'The request names another user than its token.')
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
  const result = await service.farewell.serve(request, async () => handler(call, service))
  reply.code(result.status).headers(result.headers ?? {})
  // Fixed texts travel as JSON like everything else.
  return result.body === undefined
    ? reply.send()
    : reply.type('application/json').send(JSON.stringify(result.body))
}

/** Every declared route is there, so that none falls to another's parameter; those without a handler say so. */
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
        if (!route.isPublic) request.viewer = await findViewer(service, request.headers.authorization)
      },
      handler: (request, reply) => {
        if (!handler) throw new Refusal(501, `The local service doesn't serve ${name}.`)
        return answer(service, handler, mounted, request, reply)
      },
    })
  }
}

declare module 'fastify' {
  interface FastifyRequest {
    viewer: Viewer | undefined
  }
  interface FastifyContextConfig {
    /** The route's place in the contract. */
    name?: string
  }
}
