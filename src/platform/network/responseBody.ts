import { Platform } from 'react-native'

const connectionLost = (cause: unknown) => new Error('The network connection was lost', { cause })

/** Throws an English error if the connection is lost. The error of iOS would be in the device's language. */
export const readResponseText = (response: Response) =>
  response.text().catch((error) => {
    throw connectionLost(error)
  })

/** True if the JSON ends within a string, a list or an object. Its full length is unknown for compressed responses. */
function endsEarly(json: string) {
  let isInString = false
  let openBrackets = 0
  for (let i = 0; i < json.length; i++) {
    const character = json.charAt(i)
    // Skip the character after a backslash, because it can be a quote.
    if (isInString && character === '\\') i++
    else if (character === '"') isInString = !isInString
    else if (!isInString && '[{'.includes(character)) openBrackets++
    else if (!isInString && ']}'.includes(character)) openBrackets--
  }
  return isInString || openBrackets > 0
}

/**
 * Throws a `SyntaxError` that names the source of malformed JSON.
 *
 * On Android, `fetch` returns a truncated text if the connection is lost (expo 57.0.34, `NativeResponse.kt`). JSON that
 * ends early therefore counts as a lost connection.
 */
export function parseResponseText(text: string, source: string): unknown {
  try {
    return JSON.parse(text)
  } catch (error) {
    if (Platform.OS === 'android' && endsEarly(text)) throw connectionLost(error)
    throw new SyntaxError(`Malformed JSON from ${source}`, { cause: error })
  }
}
