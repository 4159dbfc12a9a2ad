function readAction(message: string): unknown {
  try {
    return JSON.parse(message)?.action
  } catch {
    return undefined
  }
}

/**
 * Whether a message from a web page contains an action that closes the screen. `actionNameToCloseOn` contains the names
 * of these actions, in a list or a string.
 */
export function shouldClose(message: string, actionNameToCloseOn: string | string[] = []) {
  const action = readAction(message)
  return typeof action === 'string' && action !== '' && actionNameToCloseOn.includes(action)
}
