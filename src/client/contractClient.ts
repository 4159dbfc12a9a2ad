import {
  type QueryKey,
  type QueryState,
  type UseMutationOptions,
  type UseMutationResult,
  type UseQueryResult,
  useMutation,
  useQuery,
} from '@tanstack/react-query'
import {
  type InputOf,
  isRoute,
  isRouter,
  type OutputOf,
  type Route,
  type Router,
  type Routes,
} from '@/contract/builder'
import { parseResponseText, readResponseText } from '@/platform/network/responseBody'
import { withTimeout } from '@/platform/network/timeout'
import { readResponse, type ServiceResponse } from './serviceResponse'

export type ResponseOf<R extends Route> = {
  [S in keyof R['responses']]: ServiceResponse<S, OutputOf<R['responses'][S]>>
}[keyof R['responses']]

type SuccessStatus = 200 | 201 | 202 | 204
export type SuccessResponseOf<R extends Route> = Extract<ResponseOf<R>, { status: SuccessStatus }>

/** A response with a status outside 200 to 299, or the error of a request without a valid response. */
export type CallFailure = ServiceResponse | Error

type Field<Name extends string, S> = unknown extends S
  ? unknown
  : S extends undefined
    ? unknown
    : undefined extends InputOf<S>
      ? { [N in Name]?: InputOf<S> }
      : Record<string, never> extends InputOf<S>
        ? { [N in Name]?: InputOf<S> }
        : { [N in Name]: InputOf<S> }

interface CallOptions {
  fetchOptions?: { cache?: RequestCache }
  /** In ms. Set a short one for requests that the viewer has to wait for. */
  timeoutMs?: number
  /**
   * The viewer who made this request. Needed if it can be sent later, such as a retry: it fails with a `ViewerChangedError`
   * if another viewer is signed in by then.
   */
  viewerId?: string
}

export type RequestOf<R extends Route> = Field<'params', R['pathParams']> &
  Field<'query', R['query']> &
  Field<'body', R['body']> &
  CallOptions

type Arguments<T> = Record<string, never> extends T ? [request?: T] : [request: T]

export type FailureState = Pick<QueryState, 'status' | 'errorUpdateCount'>

interface QueryOptions<R extends Route> {
  queryKey: QueryKey
  queryData?: RequestOf<R>
  staleTime?: number
  enabled?: boolean
  refetchInterval?: (query: { state: FailureState }) => number | false
}

type MutationOptions<R extends Route> = Pick<
  UseMutationOptions<SuccessResponseOf<R>, CallFailure, RequestOf<R>, unknown>,
  'onMutate' | 'onSuccess' | 'onError' | 'gcTime' | 'scope'
>

interface Reading<R extends Route> {
  /** Resolves for every status. Rejects without a valid response, or if the viewer has changed. */
  query(...request: Arguments<RequestOf<R>>): Promise<ResponseOf<R>>
  /** Also rejects for a status outside 200 to 299, so that the query cache never stores an error as data. */
  queryOrFail(...request: Arguments<RequestOf<R>>): Promise<SuccessResponseOf<R>>
  useQuery(options: QueryOptions<R>): UseQueryResult<SuccessResponseOf<R>, CallFailure>
}

interface Writing<R extends Route> {
  /** Resolves for every status. Rejects without a valid response, or if the viewer has changed. */
  mutate(...request: Arguments<RequestOf<R>>): Promise<ResponseOf<R>>
  useMutation(
    options?: MutationOptions<R>,
  ): UseMutationResult<SuccessResponseOf<R>, CallFailure, RequestOf<R>, unknown>
}

export type ClientOf<N> = N extends Route
  ? N['method'] extends 'GET'
    ? Reading<N>
    : Writing<N>
  : N extends Router<infer R>
    ? { readonly [K in keyof R]: ClientOf<R[K]> }
    : { readonly [K in keyof N]: ClientOf<N[K]> }

export interface ClientSettings {
  baseUrl: string
  baseHeaders: Readonly<Record<string, string>>
  /** Headers that can change while the app runs. Read for each request; they override `baseHeaders`. */
  requestHeaders: () => Promise<Record<string, string>>
  /** All requests wait for this, except those to routes with `isPublic`. */
  untilViewerIsKnown: () => Promise<void>
  getViewerId: () => string
  /** Resolves to false if the sign-in provider returns no new token. */
  renewToken: () => Promise<boolean>
}

interface CallData extends CallOptions {
  params?: Record<string, unknown>
  query?: Record<string, unknown>
  body?: unknown
}

const TIME_LIMIT = 30_000

/** True if there was no valid response, false for a response with an error status. */
export const isFetchError = (failure: unknown): failure is Error => failure instanceof Error

/** Rejects a previous viewer's requests, so that they can't change or show anything for the next one. */
export class ViewerChangedError extends Error {
  constructor() {
    super('Cancelled: the viewer has changed')
  }
}

const isSuccess = (answer: ServiceResponse) => answer.status >= 200 && answer.status < 300

export function fillPath(path: string, { params = {}, query = {} }: CallData) {
  const filled = path.replace(/:(\w+)/g, (_, name: string) => encodeURIComponent(String(params[name])))
  const search = new URLSearchParams()
  for (const [name, value] of Object.entries(query)) {
    if (value !== undefined && value !== null) search.append(name, String(value))
  }
  const text = search.toString()
  return text ? `${filled}?${text}` : filled
}

async function send(
  settings: ClientSettings,
  route: Route,
  path: string,
  data: CallData,
  signal: AbortSignal,
) {
  const headers: Record<string, string> = { ...settings.baseHeaders, ...(await settings.requestHeaders()) }
  if (data.body !== undefined) headers['content-type'] = 'application/json'
  const response = await fetch(settings.baseUrl + fillPath(path, data), {
    method: route.method,
    headers,
    body: data.body === undefined ? undefined : JSON.stringify(data.body),
    signal,
    // Browsers finish these requests even if the page is closed, so the viewer's last action isn't lost.
    keepalive: route.method !== 'GET',
    ...data.fetchOptions,
  })
  const text = await readResponseText(response)
  const isJson = response.headers.get('content-type')?.includes('json')
  return {
    status: response.status,
    body: isJson && text ? parseResponseText(text) : text,
    headers: Object.fromEntries(response.headers.entries()),
  }
}

function expectViewer({ getViewerId }: ClientSettings, expectedId: string) {
  const viewerId = getViewerId()
  // Requests made before there is a viewer are sent as the first one.
  if (expectedId && viewerId !== expectedId) throw new ViewerChangedError()
  return viewerId
}

async function waitForViewer(settings: ClientSettings, expectedId: string) {
  await settings.untilViewerIsKnown()
  return expectViewer(settings, expectedId)
}

function routeOperations(settings: ClientSettings, route: Route, path: string, name: string) {
  const call = async (data: CallData = {}): Promise<ServiceResponse> => {
    const attempt = async () => {
      const timeoutMs = data.timeoutMs ?? TIME_LIMIT
      const answer = await withTimeout(timeoutMs, (signal) => send(settings, route, path, data, signal))
      return readResponse(route, { ...answer, route: name })
    }
    if (route.isPublic) return attempt()
    const viewerId = await waitForViewer(settings, data.viewerId ?? settings.getViewerId())
    const attemptForViewer = () => attempt().finally(() => expectViewer(settings, viewerId))
    const answer = await attemptForViewer()
    // The service can refuse a token that hasn't expired, for example after a restart. Renew it and retry once.
    if (answer.status !== 401 || !(await settings.renewToken())) return answer
    await waitForViewer(settings, viewerId)
    return attemptForViewer()
  }
  const callOrFail = async (data?: CallData) => {
    const answer = await call(data)
    if (!isSuccess(answer)) throw answer
    return answer
  }
  return {
    query: call,
    mutate: call,
    queryOrFail: callOrFail,
    useQuery: ({ queryData, ...options }: QueryOptions<Route>) =>
      useQuery({ ...options, queryFn: () => callOrFail(queryData as CallData) }),
    useMutation: (options?: MutationOptions<Route>) =>
      useMutation({ ...options, mutationFn: callOrFail } as UseMutationOptions<
        ServiceResponse,
        CallFailure,
        CallData
      >),
  }
}

/** Builds the client from the contract. A route is only loaded when it is first used. */
function mirror(
  settings: ClientSettings,
  node: Route | Router | Routes,
  outerPath = '',
  names: string[] = [],
): object {
  if (isRoute(node)) return routeOperations(settings, node, outerPath + node.path, names.join('.'))
  const routes = isRouter(node) ? node.routes : node
  const path = outerPath + (isRouter(node) ? (node.options.pathPrefix ?? '') : '')
  const members = new Map<string, object>()
  return new Proxy(routes, {
    get(_, name) {
      if (typeof name !== 'string' || !(name in routes)) return undefined
      let member = members.get(name)
      if (!member) {
        member = mirror(settings, routes[name] as Route | Router | Routes, path, [...names, name])
        members.set(name, member)
      }
      return member
    },
  })
}

export const createContractClient = <R extends Router>(root: R, settings: ClientSettings) =>
  mirror(settings, root) as ClientOf<R>
