import { type UseMutationOptions, useMutation, useQuery } from '@tanstack/react-query'
import { isRoute, isRouter, type Route, type Router, type Routes } from '@/contract/builder'
import type {
  CallFailure,
  CallOptions,
  ClientOf,
  MutationOptions,
  QueryOptions,
} from './contractClient.types'
import { type Endpoint, type RequestData, type ServiceSettings, sendRequest } from './sendRequest'
import type { ServiceResponse } from './serviceResponse'

export interface ClientSettings extends ServiceSettings {
  /** Requests wait until this resolves, except those to routes with `isPublic`. */
  untilViewerIsKnown: () => Promise<void>
  getViewerId: () => string
  /** Resolves to false if the sign-in provider returns no new token. */
  renewToken: () => Promise<boolean>
}

type CallData = RequestData & CallOptions

/** True if there was no valid response, false for a response with an error status. */
export const isFetchError = (failure: unknown): failure is Error => failure instanceof Error

/**
 * A previous viewer's requests reject with this error, so that they can't change or show anything for the next viewer.
 */
export class ViewerChangedError extends Error {
  constructor() {
    super('Cancelled: the viewer has changed')
  }
}

function expectViewer({ getViewerId }: ClientSettings, expectedId: string) {
  const viewerId = getViewerId()
  // `expectedId` is empty if the viewer wasn't known yet when the request was made. Any viewer is then accepted.
  if (expectedId && viewerId !== expectedId) throw new ViewerChangedError()
  return viewerId
}

async function waitForViewer(settings: ClientSettings, expectedId: string) {
  await settings.untilViewerIsKnown()
  return expectViewer(settings, expectedId)
}

function createRouteMethods(settings: ClientSettings, endpoint: Endpoint) {
  const call = async (data: CallData = {}): Promise<ServiceResponse> => {
    const send = () => sendRequest(settings, endpoint, data)
    if (endpoint.route.isPublic) return send()
    const viewerId = await waitForViewer(settings, data.viewerId ?? settings.getViewerId())
    const sendForViewer = () => send().finally(() => expectViewer(settings, viewerId))
    const response = await sendForViewer()
    // A restarted service can refuse a token that hasn't expired. Renew the token and retry once.
    if (response.status !== 401 || !(await settings.renewToken())) return response
    await waitForViewer(settings, viewerId)
    return sendForViewer()
  }
  const callOrFail = async (data?: CallData) => {
    const response = await call(data)
    if (response.status < 200 || response.status >= 300) throw response
    return response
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

/**
 * Creates the client's methods from the routes of the contract. A group of routes is only loaded when it is first used.
 */
function mirror(
  settings: ClientSettings,
  node: Route | Router | Routes,
  outerPath = '',
  names: string[] = [],
): object {
  if (isRoute(node)) {
    return createRouteMethods(settings, { route: node, path: outerPath + node.path, name: names.join('.') })
  }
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

/**
 * Creates a client with methods for each route of the contract. A call waits until the viewer is known, `sendRequest`
 * sends it with the current headers, and `readResponse` validates the response.
 */
export const createContractClient = <R extends Router>(root: R, settings: ClientSettings) =>
  mirror(settings, root) as ClientOf<R>
