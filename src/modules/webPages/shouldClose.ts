function readAction(message: string): unknown {
  try {
    return JSON.parse(message)?.action
  } catch {
    return undefined
  }
}

/**
 * Whether a page's message contains an action that closes the page. `actionNameToCloseOn` is a list or a string of
 * names.
 */
export function shouldClose(message: string, actionNameToCloseOn: string | string[] = []) {
  const action = readAction(message)
  return typeof action === 'string' && action !== '' && actionNameToCloseOn.includes(action)
}
