import type { FastifyRequest } from 'fastify'
import { Refusal } from './refusal'

/** Lets a viewer's deletion come after all that is under way for them, and nothing after their deletion. */
export function createFarewell() {
  const underWay = new Map<FastifyRequest, Promise<unknown>>()
  const gone = new Set<string>()
  const refuseGone = (viewerId: string | undefined) => {
    if (viewerId !== undefined && gone.has(viewerId)) throw new Refusal(401, 'The account is deleted.')
  }
  return {
    refuseGone,
    /** Does a request's work, unless its viewer has gone while it came in. */
    serve: async <T>(request: FastifyRequest, work: () => Promise<T>) => {
      refuseGone(request.viewer?.id)
      const result = work()
      underWay.set(request, result)
      return result.finally(() => underWay.delete(request))
    },
    /** Refuses the viewer from now on, and deletes once their other requests have ended. */
    leave: async (request: FastifyRequest, viewerId: string, deleteAll: () => Promise<void>) => {
      refuseGone(viewerId)
      gone.add(viewerId)
      const isOther = (other: FastifyRequest) => other !== request && other.viewer?.id === viewerId
      await Promise.allSettled([...underWay].map(([other, work]) => isOther(other) && work))
      await deleteAll().catch((error) => {
        gone.delete(viewerId)
        throw error
      })
    },
  }
}
export type Farewell = ReturnType<typeof createFarewell>
