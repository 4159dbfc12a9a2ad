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

/** Captive portals and maintenance pages return HTML instead of JSON, with any status and content type. */
export const isHtml = (body: unknown) => typeof body === 'string' && /^\s*</.test(body)

/** Removes invalid parts that the app can do without, and throws if the rest doesn't match the route. */
export function readResponse(route: Route, response: ServiceResponse): ServiceResponse {
  const { status } = response
  if (isHtml(response.body)) {
    // `sendErrorToSentry` ignores the second message, because captive portals are expected.
    throw new Error(status >= 500 ? `HTML with status ${status}` : 'HTML from a captive portal', {
      cause: status,
    })
  }
  const schema = route.responses[status]
  const body = typeof schema === 'object' && schema.read ? schema.read(response.body) : response.body
  if (body === INVALID) throw new TypeError(`Invalid ${status} response from ${route.method} ${route.path}`)
  return body === response.body ? response : { ...response, body }
}
