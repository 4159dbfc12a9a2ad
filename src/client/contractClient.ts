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
import { parseText, readText } from '@/platform/answerText'
import { withTimeLimit } from '@/platform/timeLimit'
import { type Answer, readAnswer } from './readAnswer'

export type AnswerOf<R extends Route> = {
  [S in keyof R['responses']]: Answer<S, OutputOf<R['responses'][S]>>
}[keyof R['responses']]

type GoodStatus = 200 | 201 | 202 | 204
export type GoodAnswerOf<R extends Route> = Extract<AnswerOf<R>, { status: GoodStatus }>

/** A call's failure: the answer with a status outside 200 to 299, or the error of a call that got none. */
export type CallFailure = Answer | Error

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
  /** In ms; for what a viewer waits for in front of nothing. */
  timeLimit?: number
  /** Whose call it is, where it may be made later than they asked: again, or after another one. */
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
  UseMutationOptions<GoodAnswerOf<R>, CallFailure, RequestOf<R>, unknown>,
  'onMutate' | 'onSuccess' | 'onError' | 'gcTime' | 'scope'
>

interface Reading<R extends Route> {
  /** Resolves to every answer, whatever its status; rejects only when none arrives. */
  query(...request: Arguments<RequestOf<R>>): Promise<AnswerOf<R>>
  /** For the query cache: rejects with an answer outside 200 to 299, so that no failure is kept as data. */
  queryOrFail(...request: Arguments<RequestOf<R>>): Promise<GoodAnswerOf<R>>
  useQuery(options: QueryOptions<R>): UseQueryResult<GoodAnswerOf<R>, CallFailure>
}

interface Writing<R extends Route> {
  /** Resolves to every answer, whatever its status; rejects only when none arrives. */
  mutate(...request: Arguments<RequestOf<R>>): Promise<AnswerOf<R>>
  useMutation(
    options?: MutationOptions<R>,
  ): UseMutationResult<GoodAnswerOf<R>, CallFailure, RequestOf<R>, unknown>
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
  /** Headers that change during a run; asked for before each request, they win over the base headers. */
  requestHeaders: () => Promise<Record<string, string>>
  /** Who calls must be known before the service is asked for anything of theirs. */
  untilViewerIsKnown: () => Promise<void>
  /** Whom the service would take for the one who asks now; empty while there is nobody. */
  getViewerId: () => string
  /** False when there is no other token. */
  renewToken: () => Promise<boolean>
}

interface CallData extends CallOptions {
  params?: Record<string, unknown>
  query?: Record<string, unknown>
  body?: unknown
}

const TIME_LIMIT = 30_000

/** True for a request that got no answer, false for an answer with a failure status. */
export const isFetchError = (failure: unknown): failure is Error => failure instanceof Error

/** What one viewer has asked for is sent as nobody else, and neither its answer nor its failure reaches the next one. */
export class ViewerChange extends Error {
  constructor() {
    super('Cancelled: the viewer has changed')
  }
}

const isGood = (answer: Answer) => answer.status >= 200 && answer.status < 300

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
    // What the viewer did last reaches the service although the page is being closed.
    keepalive: route.method !== 'GET',
    ...data.fetchOptions,
  })
  const text = await readText(response)
  const isJson = response.headers.get('content-type')?.includes('json')
  return {
    status: response.status,
    body: isJson && text ? parseText(text) : text,
    headers: Object.fromEntries(response.headers.entries()),
  }
}

function expectViewer({ getViewerId }: ClientSettings, expectedId: string) {
  const viewerId = getViewerId()
  // What was asked before anybody was known belongs to who comes first.
  if (expectedId && viewerId !== expectedId) throw new ViewerChange()
  return viewerId
}

async function untilKnownAs(settings: ClientSettings, expectedId: string) {
  await settings.untilViewerIsKnown()
  return expectViewer(settings, expectedId)
}

function routeOperations(settings: ClientSettings, route: Route, path: string, name: string) {
  const call = async (data: CallData = {}): Promise<Answer> => {
    const attempt = async () => {
      const timeLimit = data.timeLimit ?? TIME_LIMIT
      const answer = await withTimeLimit(timeLimit, (signal) => send(settings, route, path, data, signal))
      return readAnswer(route, { ...answer, route: name })
    }
    if (route.isOpen) return attempt()
    const viewerId = await untilKnownAs(settings, data.viewerId ?? settings.getViewerId())
    const attemptForViewer = () => attempt().finally(() => expectViewer(settings, viewerId))
    const answer = await attemptForViewer()
    // A service that was started anew may refuse a token that the device takes for good.
    if (answer.status !== 401 || !(await settings.renewToken())) return answer
    await untilKnownAs(settings, viewerId)
    return attemptForViewer()
  }
  const callOrFail = async (data?: CallData) => {
    const answer = await call(data)
    if (!isGood(answer)) throw answer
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
        Answer,
        CallFailure,
        CallData
      >),
  }
}

/** Mirrors the contract; a branch is looked at when it is first used, so the others needn't be loaded. */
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
