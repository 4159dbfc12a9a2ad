import type { z } from 'zod'
import type { Reader } from './readers'

/** Declares a request or response body by its type, without a schema. */
export interface TypeOnly<T> {
  readonly typeOnly: true
  readonly type?: T
  /** The app calls this to validate the body of a response. */
  readonly read?: (value: unknown) => unknown
}

/**
 * A function that returns a schema. Only the service calls it, so the app starts without building schemas or loading
 * zod.
 */
export type LazySchema = () => z.ZodType

/** Describes a response body. A string means that the body is exactly this string. */
export type Shape = TypeOnly<unknown> | LazySchema | string

export type Method = 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'

export interface Route {
  readonly summary?: string
  readonly method: Method
  /** The path without the prefixes of the routers that contain the route. Segments like `:seriesId` are parameters. */
  readonly path: string
  readonly pathParams?: LazySchema
  readonly query?: LazySchema
  readonly headers?: LazySchema
  readonly body?: LazySchema | TypeOnly<unknown>
  readonly responses: { readonly [status: number]: Shape }
  readonly deprecated?: boolean
  /** True if requests need no ID token. */
  readonly isPublic?: boolean
}

export interface Routes {
  readonly [name: string]: Route | Router | Routes
}

export interface RouterOptions {
  readonly pathPrefix?: string
  /** True if the routes only respond with the declared statuses. */
  readonly strictStatusCodes?: boolean
  /** Schema of the headers that all routes in this router expect. */
  readonly baseHeaders?: LazySchema
}

export interface Router<R extends Routes = Routes> {
  readonly routes: R
  readonly options: RouterOptions
}

/** The type of a value that a caller passes, before the schema converts it. */
export type InputOf<S> = S extends LazySchema ? z.input<ReturnType<S>> : S extends TypeOnly<infer T> ? T : S

/** The type of a value that a handler receives, after the schema has converted it. */
export type OutputOf<S> = S extends LazySchema ? z.output<ReturnType<S>> : S extends TypeOnly<infer T> ? T : S

export const c = {
  /** Doesn't iterate over `routes`, because some of them are getters that load a module. */
  router: <const R extends Routes>(routes: R, options: RouterOptions = {}): Router<R> => ({
    routes,
    options,
  }),
  /** Declares a body by its type. `read` validates the body, and can only be omitted if the type is `unknown`. */
  type: <T>(...[read]: unknown extends T ? [] : [read: Reader<T>]): TypeOnly<T> => ({ typeOnly: true, read }),
  noBody: (): TypeOnly<undefined> => ({ typeOnly: true }),
}

export const isRoute = (node: Route | Router | Routes): node is Route =>
  'method' in node && typeof node.method === 'string'

export const isRouter = (node: Route | Router | Routes): node is Router =>
  'options' in node && 'routes' in node && !isRoute(node)

export interface MountedRoute {
  readonly route: Route
  /** The route's full name, such as `v5.series.episode.unlock`. */
  readonly name: string
  /** The URL path with all prefixes. */
  readonly path: string
  readonly baseHeaders: readonly LazySchema[]
}

/** Returns all routes in a router, with their full paths. */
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

/** Finds a route by its name, such as `v5.series.episode.unlock`, without loading other routes. */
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
