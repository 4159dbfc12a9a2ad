import type { Route } from '@/contract/builder'
import { INVALID } from '@/contract/readers'

/** A response of the service. The query cache stores it with its status and headers. */
export interface ServiceResponse<Status = number, Body = unknown> {
  readonly status: Status
  readonly body: Body
  readonly headers: Readonly<Record<string, string>>
  /** The route's name, such as `v4.discovery.shelves`. */
  readonly route?: string
}

/** Captive portals and maintenance pages return HTML instead of JSON, with any status and content type. */
export const isHtml = (body: unknown) => typeof body === 'string' && /^\s*</.test(body)

/**
 * Validates the response body against the route's schema. Removes invalid parts such as single list items. Throws if
 * the whole body is invalid.
 */
export function readResponse(route: Route, response: ServiceResponse): ServiceResponse {
  const { status } = response
  if (isHtml(response.body)) {
    // `sendErrorToSentry` ignores errors about captive portals, because they are caused by the viewer's network.
    throw new Error(status >= 500 ? `HTML with status ${status}` : 'HTML from a captive portal', {
      cause: status,
    })
  }
  const schema = route.responses[status]
  const body = typeof schema === 'object' && schema.read ? schema.read(response.body) : response.body
  if (body === INVALID) throw new TypeError(`Invalid ${status} response from ${route.method} ${route.path}`)
  return body === response.body ? response : { ...response, body }
}
