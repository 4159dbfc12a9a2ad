/** Rejects and aborts the signal if `run` takes too long. React Native has no `AbortSignal.timeout`. */
export async function withTimeout<T>(ms: number, run: (signal: AbortSignal) => Promise<T>) {
  const controller = new AbortController()
  let timer: ReturnType<typeof setTimeout> | undefined
  const timeOut = new Promise<never>((_, reject) => {
    timer = setTimeout(() => {
      // Reject first. The abort causes an error, too, but its message depends on the platform.
      reject(new Error('Timeout exceeded'))
      controller.abort()
    }, ms)
  })
  try {
    return await Promise.race([run(controller.signal), timeOut])
  } finally {
    clearTimeout(timer)
  }
}
