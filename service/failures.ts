import type { FastifyInstance } from 'fastify'

interface Cause {
  code?: string
  message: string
}

/** The database refuses values that don't fit their columns, or that their index can't hold, with these codes. */
const isDataFault = (cause: Cause | undefined) => /^(22|54)/.test(cause?.code ?? '')

/** Answers a request that failed with its status and one sentence. */
export function answerFailures(server: FastifyInstance) {
  server.setErrorHandler<Error & { statusCode?: number; cause?: Cause }>((error, request, reply) => {
    // Whoever has left needs no answer, and it is no fault.
    if (request.raw.socket.destroyed) return
    if (isDataFault(error.cause)) return reply.code(400).send({ message: 'A value is out of range.' })
    const { statusCode = 500 } = error
    if (statusCode < 500 || statusCode === 501) return reply.code(statusCode).send({ message: error.message })
    const { cause } = error
    // A database error lists all values of the query, tokens among them, in its message and beside its cause's.
    console.error(cause ? `${request.routeOptions.url}: ${cause.code} ${cause.message}` : error)
    return reply.code(500).send({ message: 'The service failed.' })
  })
}
