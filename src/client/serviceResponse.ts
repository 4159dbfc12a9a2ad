import type { Route } from '@/contract/builder'
import { INVALID } from '@/contract/readers'

/** A response of the service. The query cache stores it with its status and headers. */
export interface ServiceResponse<Status = number, Body = unknown> {
  readonly status: Status
  readonly body: Body
  readonly headers: Readonly<Record<string, string>>
  /** The route's name in the contract, such as `v4.discovery.shelves`. */
  readonly route?: string
}

/** Captive portals and maintenance pages return HTML instead of JSON, with any status. */
const isPage = (body: unknown) => typeof body === 'string' && /^\s*</.test(body)

/** Removes invalid parts that the app can do without, and throws if the rest doesn't match the route. */
export function readResponse(route: Route, answer: ServiceResponse): ServiceResponse {
  const { status, body } = answer
  if (isPage(body)) {
    // `sendErrorToSentry` ignores the second message, because captive portals are expected.
    const message = status >= 500 ? `A page with status ${status}` : 'A page came in place of an answer'
    throw new Error(message, { cause: status })
  }
  const shape = route.responses[status]
  const known = typeof shape === 'object' && shape.read ? shape.read(body) : body
  if (known === INVALID) throw new TypeError(`Not what ${route.method} ${route.path} answers with ${status}`)
  return known === body ? answer : { ...answer, body: known }
}
