import { type UseMutationOptions, useMutation, useQuery } from '@tanstack/react-query'
import { c, isRoute, isRouter, type Route, type Router, type Routes } from '@/contract/builder'
import type { CallFailure, CallOptions, ClientOf, QueryOptions } from './contractClient.types'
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

/** Sends a request for one viewer, and rejects if another one signs in before the response. */
async function callRoute(settings: ClientSettings, endpoint: Endpoint, data: CallData) {
  const send = () => sendRequest(settings, endpoint, data)
  if (endpoint.route.isPublic) return send()

  const knownViewerId = data.viewerId ?? settings.getViewerId()
  await settings.untilViewerIsKnown()
  // A request that was made before the viewer was known belongs to the next one.
  const viewerId = knownViewerId || settings.getViewerId()
  function expectSameViewer() {
    if (viewerId && viewerId !== settings.getViewerId()) throw new ViewerChangedError()
  }
  async function sendForViewer() {
    await settings.untilViewerIsKnown()
    expectSameViewer()
    return send().finally(expectSameViewer)
  }

  const response = await sendForViewer()
  if (response.status !== 401) return response
  // A restarted service can refuse a token that hasn't expired. Renew the token and retry once.
  const isTokenRenewed = await settings.renewToken().finally(expectSameViewer)
  return isTokenRenewed ? sendForViewer() : response
}

function createRouteMethods(settings: ClientSettings, endpoint: Endpoint) {
  const call = (data: CallData = {}) => callRoute(settings, endpoint, data)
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
      useQuery({ ...options, queryFn: () => callOrFail(queryData) }),
    useMutation: (options?: UseMutationOptions<ServiceResponse, CallFailure, CallData>) =>
      useMutation({ ...options, mutationFn: callOrFail }),
  }
}

/** Creates an object with the same structure as the contract. A group of routes is only loaded when it is first used. */
function mirror(
  settings: ClientSettings,
  node: Route | Router | Routes,
  outerPath = '',
  names: string[] = [],
): object {
  if (isRoute(node)) {
    return createRouteMethods(settings, { route: node, path: outerPath + node.path, name: names.join('.') })
  }
  const { routes, options }: Router = isRouter(node) ? node : c.router(node)
  const path = outerPath + (options.pathPrefix ?? '')
  const members = {}
  for (const name of Object.keys(routes)) {
    let member: object | undefined
    const get = () => (member ??= mirror(settings, routes[name] as Routes, path, [...names, name]))
    Object.defineProperty(members, name, { get })
  }
  return members
}

/** Creates a client with methods for each route of the contract. */
export const createContractClient = <R extends Router>(root: R, settings: ClientSettings) =>
  mirror(settings, root) as ClientOf<R>
