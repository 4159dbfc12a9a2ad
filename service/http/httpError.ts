/** Throw it to end a request with a status that the contract doesn't list for its route. */
export class HttpError extends Error {
  constructor(
    readonly statusCode: number,
    message: string,
  ) {
    super(message)
  }
}
