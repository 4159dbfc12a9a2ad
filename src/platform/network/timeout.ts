/** Gives up after so many ms. The signal ends the request that `act` makes; phones know no `AbortSignal.timeout`. */
export async function withTimeout<T>(ms: number, act: (signal: AbortSignal) => Promise<T>) {
  const controller = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const timeOut = new Promise<never>((_, reject) => {
    timer = setTimeout(() => {
      // Each platform has its own words for an ended request.
      reject(new Error('Timeout exceeded'))
      controller.abort()
    }, ms)
  })
  try {
    return await Promise.race([act(controller.signal), timeOut])
  } finally {
    clearTimeout(timer)
  }
}
