import type { FastifyInstance } from 'fastify'

interface Cause {
  code?: string
  message: string
}

/** SQLSTATE classes 22 (data exception) and 54 (program limit exceeded): a value doesn't fit its column or index. */
const isInvalidValue = (cause: Cause | undefined) => /^(22|54)/.test(cause?.code ?? '')

export function handleErrors(server: FastifyInstance) {
  server.setErrorHandler<Error & { statusCode?: number; cause?: Cause }>((error, request, reply) => {
    // The client has closed the connection, so this is no error of the service and needs no response.
    if (request.raw.socket.destroyed) return
    if (isInvalidValue(error.cause)) return reply.code(400).send({ message: 'A value is out of range.' })
    const { statusCode = 500 } = error
    if (statusCode < 500 || statusCode === 501) return reply.code(statusCode).send({ message: error.message })
    const { cause } = error
    // Log only the cause. The message of a database error contains all values of the query, such as tokens.
    console.error(cause ? `${request.routeOptions.url}: ${cause.code} ${cause.message}` : error)
    return reply.code(500).send({ message: 'The service failed.' })
  })
}
