/** Throw this to respond with a status that the contract doesn't list for the route. */
export class HttpError extends Error {
  constructor(
    readonly statusCode: number,
    message: string,
  ) {
    super(message)
  }
}
