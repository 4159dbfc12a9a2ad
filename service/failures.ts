import type { FastifyInstance } from 'fastify'

/** The database refuses values that don't fit their columns with codes of this class. */
const isDataFault = (cause: unknown) => /^22/.test(String((cause as { code?: string } | undefined)?.code))

/** Answers a request that failed with its status and one sentence. */
export function answerFailures(server: FastifyInstance) {
  server.setErrorHandler<Error & { statusCode?: number }>((error, request, reply) => {
    // Whoever has left needs no answer, and it is no fault.
    if (request.raw.socket.destroyed) return
    if (isDataFault(error.cause)) return reply.code(400).send({ message: 'A value is out of range.' })
    const { statusCode = 500 } = error
    if (statusCode < 500 || statusCode === 501) return reply.code(statusCode).send({ message: error.message })
    // A database error's own message lists all values of the query, tokens among them: its cause doesn't.
    console.error(error.cause ?? error)
    return reply.code(500).send({ message: 'The service failed.' })
  })
}
