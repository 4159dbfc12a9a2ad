import type { z } from 'zod'
import type { Reader } from './readers'

/** A body or an answer without a schema. */
export interface TypeOnly<T> {
  readonly typeOnly: true
  readonly type?: T
  /** Checks what the app receives, without the library behind the schemas. */
  readonly read?: (value: unknown) => unknown
}

/**
 * Builds a schema when somebody checks a value with it. Only the service does: the app starts without the schemas
 * and the library behind them.
 */
export type LazySchema = () => z.ZodType

/** What a route answers with: a record of some type, or one fixed text. The app reads no answer with a schema. */
export type Shape = TypeOnly<unknown> | LazySchema | string

export type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'

export interface Route {
  readonly summary?: string
  readonly method: Method
  /** Below the prefixes of its routers; a segment that begins with ":" is a parameter. */
  readonly path: string
  readonly pathParams?: LazySchema
  readonly query?: LazySchema
  readonly headers?: LazySchema
  readonly body?: LazySchema | TypeOnly<unknown>
  readonly responses: { readonly [status: number]: Shape }
  readonly deprecated?: boolean
  /** Whoever has no token yet may call it. */
  readonly isPublic?: boolean
}

export interface Routes {
  readonly [name: string]: Route | Router | Routes
}

export interface RouterOptions {
  /** Stands before the paths of all routes inside, joined without a separator. */
  readonly pathPrefix?: string
  /** The declared statuses are all that a route answers with. */
  readonly strictStatusCodes?: boolean
  /** Headers that every route inside reads. */
  readonly baseHeaders?: LazySchema
}

export interface Router<R extends Routes = Routes> {
  readonly routes: R
  readonly options: RouterOptions
}

/** What a caller passes for a shape: coerced values keep their natural type. */
export type InputOf<S> = S extends LazySchema ? z.input<ReturnType<S>> : S extends TypeOnly<infer T> ? T : S

/** What a shape gives once it has been read. */
export type OutputOf<S> = S extends LazySchema ? z.output<ReturnType<S>> : S extends TypeOnly<infer T> ? T : S

export const c = {
  /**
   * The routes are kept as they were given and never listed here: a member behind a getter, and the module
   * that it comes from, loads with its first use.
   */
  router: <const R extends Routes>(routes: R, options: RouterOptions = {}): Router<R> => ({
    routes,
    options,
  }),
  /** Every type but an unknown one says how the app reads it. */
  type: <T>(...[read]: unknown extends T ? [] : [read: Reader<T>]): TypeOnly<T> => ({ typeOnly: true, read }),
  noBody: (): TypeOnly<undefined> => ({ typeOnly: true }),
}

export const isRoute = (node: Route | Router | Routes): node is Route =>
  'method' in node && typeof node.method === 'string'

export const isRouter = (node: Route | Router | Routes): node is Router =>
  'options' in node && 'routes' in node && !isRoute(node)

export interface MountedRoute {
  readonly route: Route
  /** Names from the root down to the route: `v5.series.episode.unlock`. */
  readonly name: string
  /** With all prefixes. */
  readonly path: string
  readonly baseHeaders: readonly LazySchema[]
}

/** Every route below a router, with its full path. */
export function listRoutes(
  node: Router | Routes,
  outer: Omit<MountedRoute, 'route'> = { name: '', path: '', baseHeaders: [] },
): MountedRoute[] {
  const { pathPrefix = '', baseHeaders } = isRouter(node) ? node.options : {}
  const routes = isRouter(node) ? node.routes : node
  const path = outer.path + pathPrefix
  const headers = baseHeaders ? [...outer.baseHeaders, baseHeaders] : outer.baseHeaders
  return Object.entries(routes).flatMap(([key, child]) => {
    const name = outer.name ? `${outer.name}.${key}` : key
    return isRoute(child)
      ? [{ route: child, name, path: path + child.path, baseHeaders: headers }]
      : listRoutes(child as Router | Routes, { name, path, baseHeaders: headers })
  })
}

/** The route at a place in the contract. Loads no others. */
export function findRoute(root: Router, name: string): Route | undefined {
  let node: Route | Router | Routes = root
  for (const part of name.split('.')) {
    const routes: Routes = isRouter(node) ? node.routes : (node as Routes)
    const member: Route | Router | Routes | undefined = Object.hasOwn(routes, part) ? routes[part] : undefined
    if (!member || isRoute(node)) return undefined
    node = member
  }
  return isRoute(node) ? node : undefined
}
