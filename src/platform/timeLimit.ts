/** Gives up after so many ms. The signal ends the request that `act` makes; phones know no `AbortSignal.timeout`. */
export async function withTimeLimit<T>(ms: number, act: (signal: AbortSignal) => Promise<T>) {
  const controller = new AbortController()
  const timer = setTimeout(() => controller.abort(), ms)
  try {
    return await act(controller.signal)
  } catch (error) {
    // Each platform has its own words for an ended request.
    throw controller.signal.aborted ? new Error('Timeout exceeded') : error
  } finally {
    clearTimeout(timer)
  }
}
