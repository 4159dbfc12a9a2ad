import { Platform } from 'react-native'

const connectionLost = (cause: unknown) => new Error('The network connection was lost', { cause })

/** Throws an English error if the connection is lost. The error of iOS would be in the device's language. */
export const readResponseText = (response: Response) =>
  response.text().catch((error) => {
    throw connectionLost(error)
  })

/** True if the JSON ends within a string, a list or an object. */
function endsEarly(json: string) {
  const withoutStrings = json.replace(/"[^"\\]*(?:\\.[^"\\]*)*"/gs, '')
  const count = (brackets: RegExp) => withoutStrings.match(brackets)?.length ?? 0
  return withoutStrings.includes('"') || count(/[[{]/g) > count(/[\]}]/g)
}

/**
 * Throws a `SyntaxError` that names the source of malformed JSON. On Android, malformed JSON can also mean that the
 * connection was lost, because `fetch` then returns a truncated text (expo 57.0.34, `NativeResponse.kt`). This function
 * recognises such a text by its unfinished end, because the full length is unknown for compressed responses.
 */
export function parseResponseText(text: string, source: string): unknown {
  try {
    return JSON.parse(text)
  } catch (error) {
    if (Platform.OS === 'android' && endsEarly(text)) throw connectionLost(error)
    throw new SyntaxError(`Malformed JSON from ${source}`, { cause: error })
  }
}
