function readAction(message: string): unknown {
  try {
    return JSON.parse(message)?.action
  } catch {
    return undefined
  }
}

/** Whether a page's message names an action that closes it: one of a list, or one that a single text contains. */
export function shouldClose(message: string, actionNameToCloseOn: string | string[] = []) {
  const action = readAction(message)
  return typeof action === 'string' && action !== '' && actionNameToCloseOn.includes(action)
}
