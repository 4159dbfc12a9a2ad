import type { Route } from '@/contract/builder'
import { wrong } from '@/contract/readers'

/** What every call that gets an answer resolves to; the query cache keeps it whole. */
export interface Answer<Status = number, Body = unknown> {
  readonly status: Status
  readonly body: Body
  readonly headers: Readonly<Record<string, string>>
  /** The place in the contract of the route that has answered. */
  readonly route?: string
}

/** Of a hotel's network or a maintenance page, whatever its status. */
const isPage = (body: unknown) => typeof body === 'string' && /^\s*</.test(body)

/** The answer as its route declares it. One of another shape is no answer: the call has failed. */
export function readAnswer(route: Route, answer: Answer): Answer {
  const { status, body } = answer
  if (isPage(body)) {
    // The first is the service's own failure, which is reported.
    const message = status >= 500 ? `A page with status ${status}` : 'A page came in place of an answer'
    throw new Error(message, { cause: status })
  }
  const shape = route.responses[status]
  const known = typeof shape === 'object' && shape.read ? shape.read(body) : body
  if (known === wrong) throw new TypeError(`Not what ${route.method} ${route.path} answers with ${status}`)
  return known === body ? answer : { ...answer, body: known }
}
